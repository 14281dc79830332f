import { Component } from '@app/kit';
import type { SocialSite } from '@app/data/people/people.models';
import '@app/shared/forms/input-active-check.directive';
import type { ProfileEditComponent } from '../profile-edit/profile-edit.component';
import template from './social-media.component.html';
import style from './social-media.component.css';

const sites: [site: SocialSite, label: string][] = [
  ['linkedin', 'LinkedIn'],
  ['twitter', 'Twitter'],
  ['facebook', 'Facebook'],
  ['googleplus', 'Google+'],
  ['snapchat', 'Snapchat'],
  ['instagram', 'Instagram'],
  ['youtube', 'YouTube'],
];

/** Where else the attendee can be found. */
@Component({
  selector: 'txProfileEditSocialMedia',
  require: { screen: '^txProfileEdit' },
  template,
  style,
})
export class ProfileEditSocialMediaComponent {
  readonly rows = sites.map(([site, label]) => ({
    site,
    label,
    info: (typed?: string) => {
      const { socialInfo = {} } = this.screen;
      if (typed !== undefined) socialInfo[site] = typed;
      return socialInfo[site] ?? '';
    },
  }));
  private readonly screen!: ProfileEditComponent;

  /** Until it is known what is stored, a link would be stored a second time. */
  isKnown(): boolean {
    return !!this.screen.socialInfo;
  }
}

import { Component, inject } from '@app/kit';
import './parsers';
import { linksOf, type SocialEntry, type SocialLink } from './social-links';
import './twitter-parser';
import style from './social-media.component.css';

/** A person's or company's accounts on one network, a button each: `<tx-social-media social-media="entry">`. */
@Component({
  selector: 'txSocialMedia',
  inputs: { socialMedia: '<' },
  template: `
    <a
      class="tx-icon-button"
      ng-repeat="link in $ctrl.links track by link.href"
      ng-href="{{ link.href }}"
      target="_system"
      title="{{ link.text }}"
      aria-label="{{ $ctrl.socialMedia.site }}"
    >
      <tx-icon name="{{ $ctrl.socialMedia.site }}"></tx-icon>
    </a>
  `,
  style,
})
export class SocialMediaComponent {
  socialMedia!: SocialEntry;
  links: readonly SocialLink[] = [];
  private readonly parsers = inject('$txSocialMediaParser');

  $onChanges(): void {
    this.links = linksOf(this.socialMedia, this.parsers.get(this.socialMedia.site.toLowerCase()));
  }
}

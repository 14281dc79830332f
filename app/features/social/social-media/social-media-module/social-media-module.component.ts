import { Component, inject } from '@app/kit';
import { moduleRecords } from '@app/data/loading/records';
import '@app/shared/records/records-notice.component';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import '../account-dialog/account-dialog.service';
import { accountUrl, filterMedia, networkOf, type AccountKey } from '../accounts';
import { $txSocialMediaModule } from '../social-media.models';
import style from './social-media-module.component.css';

/** An event's own accounts on social networks. */
@Component({
  selector: 'txSocialMediaModule',
  template: `
    <div class="tx-list-screen" tx-scroll-container>
      <div class="tx-page">
        <tx-records-notice of="$ctrl.records"></tx-records-notice>
        <tx-social-media-module-list ng-if="$ctrl.getModule()"></tx-social-media-module-list>
      </div>
    </div>
  `,
  style,
})
export class SocialMediaModuleComponent {
  readonly records = moduleRecords($txSocialMediaModule);

  constructor() {
    inject('TwitterWidgets').initialise();
  }

  getModule() {
    return this.records.record;
  }
}

@Component({
  selector: 'txSocialMediaModuleList',
  require: { screen: '^^txSocialMediaModule' },
  template: `
    <ul class="tx-list" ng-if="$ctrl.getMedia().length > 0">
      <li ng-repeat="media in $ctrl.getMedia() track by media">
        <tx-social-media-list-item social-media="media"></tx-social-media-list-item>
      </li>
    </ul>
    <p
      class="tx-empty"
      ng-if="$ctrl.getMedia().length === 0"
      translate="SOCIALMEDIA_NO_SOCIAL_MEDIA"
    ></p>
  `,
})
export class SocialMediaModuleListComponent {
  private readonly screen!: SocialMediaModuleComponent;

  getMedia(): AccountKey[] {
    const module = this.screen.getModule();
    return filterMedia().filter((media) => module?.[media]);
  }
}

@Component({
  selector: 'txSocialMediaListItem',
  inputs: { socialMedia: '<' },
  require: { screen: '^^txSocialMediaModule' },
  template: `
    <button type="button" class="tx-row" ng-click="$ctrl.onClick()">
      <span class="network">
        <tx-icon name="{{ $ctrl.getNetwork() }}"></tx-icon>
        <span class="tx-visually-hidden">{{ $ctrl.getNetwork() }}</span>
      </span>
      <span class="is-wide one-line-limit">{{ $ctrl.getName() }}</span>
    </button>
  `,
})
export class SocialMediaListItemComponent {
  socialMedia!: AccountKey;
  private readonly screen!: SocialMediaModuleComponent;
  private readonly dialog = inject('txSocialMediaDialog');
  private readonly links = inject(UrlHandlerService);

  getNetwork(): string {
    return networkOf(this.socialMedia);
  }

  getName(): string {
    return this.screen.getModule()?.[this.socialMedia] ?? '';
  }

  onClick(): void {
    const { socialMedia } = this;
    if (socialMedia === 'instagram_username') {
      this.links.open(accountUrl('instagram', this.getName()));
    } else {
      void this.dialog.show(socialMedia, this.screen.getModule()!.id);
    }
  }
}

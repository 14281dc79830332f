import { Component, inject } from '@app/kit';
import '@app/shared/content/trusted-url.pipe';
import '@app/shared/dialogs/dialog-close.component';
import type { Dialog } from '@app/shared/dialogs/dialog';
import type { TranslationKey } from '@app/shared/languages/languages';
import {
  accountUrl,
  feedUrl,
  networkOf,
  snapcodeUrl,
  type AccountKey,
  type Network,
} from '../accounts';
import { $txSocialMediaModule, type SocialMediaModuleRecord } from '../social-media.models';
import template from './account-dialog.component.html';
import style from './account-dialog.component.css';
import './twitter.components';

const linkTexts: Partial<Record<Network, TranslationKey>> = {
  facebook: 'SOCIAL_MEDIA_VIEW_ON_FACEBOOK',
  youtube: 'SOCIAL_MEDIA_VIEW_ON_YOUTUBE',
};

/** One of an event's accounts, as far as its network lets others show it. */
@Component({
  selector: 'txAccountDialog',
  inputs: { dialog: '<', media: '<', moduleId: '<' },
  template,
  style,
})
export class AccountDialogComponent {
  dialog!: Dialog;
  media!: AccountKey;
  moduleId!: number;
  network!: Network;
  name = '';
  /** Of the frame. It is set once: a frame that gets an address again starts anew. */
  feed?: string;
  private readonly modules = inject($txSocialMediaModule).cache;

  $onInit(): void {
    this.network = networkOf(this.media);
    this.name = this.getModule()?.[this.media] ?? '';
    this.feed = feedUrl(this.network, this.name);
  }

  getModule(): SocialMediaModuleRecord | undefined {
    return this.modules.single(this.moduleId);
  }

  getUrl(): string {
    return accountUrl(this.network, this.name);
  }

  getSnapcode(): string {
    return snapcodeUrl(this.name);
  }

  getLinkText(): TranslationKey | undefined {
    return linkTexts[this.network];
  }
}

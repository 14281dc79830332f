import { inject, Injectable } from '@app/kit';
import type { Dialog } from '@app/shared/dialogs/dialog';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import { accountUrl, networkOf, type AccountKey } from '../accounts';
import { $txSocialMediaModule } from '../social-media.models';
import { AccountDialogComponent } from './account-dialog.component';

declare module '@app/kit' {
  interface Services {
    txSocialMediaDialog: AccountDialogService;
  }
}

/** Shows one of an event's accounts over the whole screen, or on its network's own page. */
@Injectable('txSocialMediaDialog')
export class AccountDialogService {
  private readonly dialogs = inject('$txDialog');
  private readonly links = inject(UrlHandlerService);
  private readonly modules = inject($txSocialMediaModule).cache;
  private dialog?: Dialog;

  async show(media: AccountKey, moduleId: number): Promise<void> {
    const network = networkOf(media);
    if (network === 'linkedin') {
      this.links.open(accountUrl(network, this.modules.single(moduleId)![media]));
      return;
    }
    this.dialog = this.dialogs.open(AccountDialogComponent, {
      label: 'Social Media Single View',
      size: 'screen',
      inputs: { media, moduleId },
    });
    await this.dialog.result;
  }

  close(): void {
    this.dialog?.close();
  }
}

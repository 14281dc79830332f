import { inject, Injectable } from '@app/kit';

/** Shows the event's terms. */
@Injectable()
export class TosDialogService {
  private readonly dialogs = inject('$txDialog');
  private readonly $translate = inject('$translate');
  private onShow?: Promise<boolean>;

  /** True when accepted, false when declined; fails when the dialog was only closed. */
  show(): Promise<boolean> {
    // Its script may take longer than a second tap.
    return (this.onShow ??= this.open().finally(() => (this.onShow = undefined)));
  }

  private async open(): Promise<boolean> {
    const { TosDialogComponent } = await import('./tos-dialog/tos-dialog.component');
    const label = this.$translate.instant('TOS_DIALOG_TITLE_HIDING_PP');
    const accepted = await this.dialogs.open(TosDialogComponent, { label, keepsOpen: true }).result;
    if (accepted !== undefined) return accepted;
    // Like a request that was given up, this is told to nobody: whoever has closed them knows.
    throw Object.assign(new Error('The terms were closed.'), { xhrStatus: 'abort' });
  }
}

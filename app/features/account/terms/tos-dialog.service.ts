import { inject, Injectable } from '@app/kit';

/** Shows the event's terms. */
@Injectable()
export class TosDialogService {
  private readonly dialogs = inject('$txDialog');
  private readonly $translate = inject('$translate');

  /** True when accepted, false when declined; fails when the dialog was only closed. */
  async show(): Promise<boolean> {
    const { TosDialogComponent } = await import('./tos-dialog/tos-dialog.component');
    const label = this.$translate.instant('TOS_DIALOG_TITLE_HIDING_PP');
    const accepted = await this.dialogs.open(TosDialogComponent, { label, keepsOpen: true }).result;
    // Told to nobody: whoever has closed them knows.
    if (accepted === undefined)
      throw Object.assign(new Error('The terms were closed.'), { xhrStatus: 'abort' });
    return accepted;
  }
}

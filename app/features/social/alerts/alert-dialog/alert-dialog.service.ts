import { inject, Injectable, later } from '@app/kit';
import type { Dialog } from '@app/shared/dialogs/dialog';
import type { Alert } from '../alerts.models';

declare module '@app/kit' {
  interface Services {
    alertDialog: AlertDialogService;
  }
}

/** Shows alerts over whatever is on the screen, in one popup at a time. */
@Injectable('alertDialog')
export class AlertDialogService {
  private readonly $translate = inject('$translate');
  private readonly dialogs = later('$txDialog');
  private result?: Promise<unknown>;
  private dialog?: Dialog<unknown>;
  /** The alert was closed before its dialog could open. */
  private isOver = false;

  /** While a popup is open, others are dropped. */
  show(alerts: readonly Alert[]): Promise<unknown> {
    return (this.result ??= this.open(alerts).finally(() => {
      this.result = this.dialog = undefined;
    }));
  }

  close(value?: unknown): void {
    this.isOver = true;
    this.dialog?.close(value);
  }

  private async open(alerts: readonly Alert[]): Promise<unknown> {
    this.isOver = false;
    const { AlertPopupComponent } = await import('./alert-popup.component');
    if (this.isOver) return undefined;
    this.dialog = this.dialogs().open(AlertPopupComponent, {
      label: this.$translate.instant('APP_SIDEBAR_RIGHT_VIEW_ALERTS'),
      inputs: { alerts },
      keepsOpen: true,
    });
    return this.dialog.result;
  }
}

import { Component, inject } from '@app/kit';
import '@app/shared/dates/date.filters';
import '@app/shared/dialogs/dialog-close.component';
import type { Dialog } from '@app/shared/dialogs/dialog';
import '../alert-text/alert-text.component';
import type { Alert } from '../alerts.models';
import { AlertRoutes } from '../alerts.routes';
import template from './alert-popup.component.html';
import style from './alert-popup.component.css';

/**
 * Unread alerts. Only its buttons say that they were read: dismissed otherwise, they come again. It may open while
 * somebody types, so no button has the focus.
 */
@Component({ selector: 'txAlertPopup', inputs: { alerts: '<', dialog: '<' }, template, style })
export class AlertPopupComponent {
  alerts!: readonly Alert[];
  dialog!: Dialog<unknown>;
  private readonly $state = inject('$state');
  private readonly state = inject('$txAlertService');

  isReady(): boolean {
    return !!this.alerts;
  }

  getAlerts(): readonly Alert[] {
    return this.alerts;
  }

  goToAlerts(): void {
    void this.$state.go(AlertRoutes.ALERTS_LIST);
    this.close();
  }

  close(): void {
    for (const alert of this.alerts) this.state.setAlertRead(alert);
    this.closePopup();
  }

  closePopup(): void {
    this.dialog.close();
  }
}

import type { IPromise } from 'angular';
import { Component, inject } from '@app/kit';
import { AlertService } from '../alert.service';
import type { Alert } from '../alerts.models';
import './alert-card.component';

/** Cards of alerts. What stands here counts as read. */
@Component({
  selector: 'txAlertsList',
  inputs: { alerts: '<' },
  require: { txApp: '^^txApp' },
  template: `
    <tx-alert-card
      ng-repeat="alert in $ctrl.alerts track by alert.id"
      alert="alert"
      is-archived="$ctrl.isAlertArchived(alert)"
      toggle-archive="$ctrl.onToggleArchive(alert, archive)"
    ></tx-alert-card>
  `,
  style: 'tx-alerts-list { display: grid; gap: var(--tx-space-3); }',
})
export class AlertsListComponent {
  alerts?: readonly Alert[];
  private readonly requests = inject(AlertService);
  private readonly state = inject('$txAlertService');
  private readonly token = inject('$txAuthToken');

  constructor() {
    // Also when somebody's profile comes later than the alerts: their other devices are to know.
    inject('$scope').$watchGroup([() => this.alerts, () => this.token.getPerson()], () => {
      for (const alert of this.alerts ?? []) this.state.setAlertRead(alert);
    });
  }

  isAlertArchived({ id }: Alert): boolean {
    return !!this.token.getPerson()?.archived_alerts?.includes(id);
  }

  onToggleArchive(alert: Alert, archive: boolean): IPromise<void> {
    const answer = archive ? this.requests.archive(alert) : this.requests.unarchive(alert);
    return this.requests.noteWhen(answer, alert, archive);
  }
}

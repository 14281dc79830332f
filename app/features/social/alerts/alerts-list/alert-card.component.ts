import type { IPromise } from 'angular';
import { Component, inject } from '@app/kit';
import '@app/shared/dates/date.filters';
import '../alert-text/alert-text.component';
import type { Alert } from '../alerts.models';

/** One alert, which whoever is signed in can put away. */
@Component({
  selector: 'txAlertCard',
  inputs: { alert: '<', isArchived: '<', toggleArchive: '&' },
  template: `
    <article class="tx-card">
      <h2 dir="auto">{{ $ctrl.alert.title }}</h2>
      <time class="tx-soft tx-small">{{ $ctrl.alert.start | txRelativeTime }}</time>
      <tx-alert-text alert="$ctrl.alert"></tx-alert-text>
      <button
        type="button"
        class="tx-button is-primary"
        aria-description="{{ $ctrl.alert.title }}"
        if-authed
        ng-disabled="$ctrl.isBusy"
        ng-click="$ctrl.onClick()"
        translate="{{ $ctrl.isArchived ? 'ALERTS_UNARCHIVE' : 'ALERTS_ARCHIVE' }}"
      ></button>
    </article>
  `,
  style: `
    tx-alert-card > article {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--tx-space-2);

      > button {
        justify-self: end;
      }
    }
  `,
})
export class AlertCardComponent {
  alert!: Alert;
  isArchived!: boolean;
  toggleArchive!: (locals: { archive: boolean }) => IPromise<void>;
  isBusy = false;
  private readonly failures = inject('$txFailures');

  async onClick(): Promise<void> {
    this.isBusy = true;
    try {
      await this.toggleArchive({ archive: !this.isArchived });
    } catch (failure) {
      this.failures.tell(failure);
    }
    this.isBusy = false;
  }
}

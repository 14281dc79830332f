import { Component } from '@app/kit';
import '@app/shared/content/compile-html.directive';
import type { Alert } from '../alerts.models';

/** What an alert says: rich text, or a plain one as it was typed. */
@Component({
  selector: 'txAlertText',
  inputs: { alert: '<' },
  template: `
    <div
      ng-if="$ctrl.alert.description_rich"
      compile-html="$ctrl.alert.description_rich"
      from-organiser
      dir="auto"
    ></div>
    <p ng-if="!$ctrl.alert.description_rich" dir="auto">{{ $ctrl.alert.description }}</p>
  `,
  style: 'tx-alert-text > p { white-space: pre-line; overflow-wrap: anywhere; }',
})
export class AlertTextComponent {
  alert!: Pick<Alert, 'description' | 'description_rich'>;
}

import { Component, inject } from '@app/kit';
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
  alert!: Alert;

  constructor() {
    const state = inject('$txAlertService');
    // Who follows its link has read it. The link itself closes the popup that this may stand in, and all in it.
    const note = ({ target }: Event) => {
      if ((target as Element).closest('a, area')) state.setAlertRead(this.alert);
    };
    inject('$element')[0]!.addEventListener('click', note, { capture: true });
  }
}

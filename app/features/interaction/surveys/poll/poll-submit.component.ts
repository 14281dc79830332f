import { Component } from '@app/kit';
import style from './poll-submit.component.css';

/**
 * The button that sends an answer, with room for one more at each side:
 *
 *   <tx-poll-submit on-submit="$ctrl.submitAnswer()" is-disabled="!$ctrl.isAnswerValid()">
 *     <tx-poll-submit-left>..</tx-poll-submit-left>
 *   </tx-poll-submit>
 *
 * While the promise that `on-submit` gives is not settled, it says so.
 */
@Component({
  selector: 'txPollSubmit',
  inputs: { onSubmit: '&', isDisabled: '<?' },
  transclude: { left: '?txPollSubmitLeft', right: '?txPollSubmitRight' },
  template: `
    <div ng-transclude="left"></div>
    <button
      class="send"
      type="button"
      ng-click="$ctrl.submit()"
      ng-disabled="$ctrl.isDisabled"
      translate="{{ $ctrl.submitting ? 'SENDING' : 'SUBMIT' }}"
    ></button>
    <div ng-transclude="right"></div>
  `,
  style,
})
export class PollSubmitComponent {
  onSubmit!: () => Promise<void> | undefined;
  isDisabled?: boolean;
  submitting = false;

  async submit(): Promise<void> {
    if (this.isDisabled || this.submitting) return;
    this.submitting = true;
    try {
      await this.onSubmit();
    } finally {
      this.submitting = false;
    }
  }
}

import { Component } from '@app/kit';
import style from './poll-submit.component.css';

/**
 * The button that sends an answer, with room for one more at each side:
 *
 *   <tx-poll-submit on-submit="$ctrl.submitAnswer()" is-disabled=".." is-sending="$ctrl.isSending()">
 *     <tx-poll-submit-left>..</tx-poll-submit-left>
 *   </tx-poll-submit>
 */
@Component({
  selector: 'txPollSubmit',
  inputs: { onSubmit: '&', isDisabled: '<?', isSending: '<?' },
  transclude: { left: '?txPollSubmitLeft', right: '?txPollSubmitRight' },
  template: `
    <div ng-transclude="left"></div>
    <button
      class="send"
      type="button"
      ng-click="$ctrl.onSubmit()"
      ng-disabled="$ctrl.isDisabled || $ctrl.isSending"
      translate="{{ $ctrl.isSending ? 'SENDING' : 'SUBMIT' }}"
    ></button>
    <div ng-transclude="right"></div>
  `,
  style,
})
export class PollSubmitComponent {
  onSubmit!: () => void;
  isDisabled?: boolean;
  isSending?: boolean;
}

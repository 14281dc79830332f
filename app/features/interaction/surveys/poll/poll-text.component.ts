import { Component } from '@app/kit';
import type { TextPollRecord } from '../surveys.models';

/** A text of one's own. One that is too long stays, to be shortened. */
@Component({
  selector: 'txPollText',
  inputs: { textPoll: '<', answer: '=' },
  template: `
    <label class="tx-field">
      <span translate="ENTER_POLL_ANSWER"></span>
      <textarea
        rows="5"
        dir="auto"
        ng-model="$ctrl.answer"
        aria-invalid="{{ $ctrl.isTooLong() }}"
      ></textarea>
      <span class="tx-error" role="status">{{
        $ctrl.isTooLong() ? ('ERROR_POLL_ANSWER_MAXLENGTH' | translate) : ''
      }}</span>
    </label>
  `,
})
export class PollTextComponent {
  textPoll!: TextPollRecord;
  answer?: string;

  getMaxLength(): number {
    return this.textPoll.max_length || Infinity;
  }

  isTooLong(): boolean {
    return (this.answer?.length ?? 0) > this.getMaxLength();
  }
}

import { Component } from '@app/kit';
import type { Answer, Poll, PollDetail } from '../surveys.models';
import './poll-choice.component';
import './poll-rating.component';
import './poll-text.component';
import style from './poll.component.css';

/** A question with what answers it: `<tx-poll poll="poll" answer="$ctrl.answers[poll.id]">`. */
@Component({
  selector: 'txPoll',
  inputs: { poll: '<', answer: '=', isDisabled: '<?' },
  template: `
    <fieldset
      class="tx-card"
      aria-labelledby="tx-poll-{{ ::$ctrl.poll.id }}"
      ng-disabled="$ctrl.isDisabled"
    >
      <h2 id="tx-poll-{{ ::$ctrl.poll.id }}" dir="auto">{{ $ctrl.poll.title }}</h2>
      <div ng-if="$ctrl.getPollDetail()" ng-switch="$ctrl.poll.poll_type">
        <tx-poll-choice
          ng-switch-when="choice"
          choice-poll="$ctrl.getPollDetail()"
          answer="$ctrl.answer"
        ></tx-poll-choice>
        <tx-poll-rating
          ng-switch-when="rating"
          rating-poll="$ctrl.getPollDetail()"
          answer="$ctrl.answer"
        ></tx-poll-rating>
        <tx-poll-text
          ng-switch-when="text"
          text-poll="$ctrl.getPollDetail()"
          answer="$ctrl.answer"
        ></tx-poll-text>
      </div>
    </fieldset>
  `,
  style,
})
export class PollComponent {
  poll!: Poll;
  answer?: Answer;
  isDisabled?: boolean;

  getPollDetail(): PollDetail | undefined {
    return this.poll.getDetailFromCache();
  }
}

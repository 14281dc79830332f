import { records } from '@app/data/loading/records';
import { Component, inject } from '@app/kit';
import '@app/shared/records/records-notice.component';
import '../surveys-fetcher.service';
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
      <tx-records-notice
        ng-if="!$ctrl.getPollDetail()"
        of="$ctrl.records"
        list="details"
      ></tx-records-notice>
    </fieldset>
  `,
  style,
})
export class PollComponent {
  poll!: Poll;
  answer?: Answer;
  isDisabled?: boolean;
  private readonly fetcher = inject('$txPollService');

  readonly records = records({
    lists: { details: (app) => this.fetcher.fetchDetails(app, this.poll.poll_type) },
  });

  getPollDetail(): PollDetail | undefined {
    return this.poll.getDetailFromCache();
  }
}

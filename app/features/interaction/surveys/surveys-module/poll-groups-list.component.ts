import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import { Component, derived, inject } from '@app/kit';
import { Poll, PollResponse, type PollGroupRecord } from '../surveys.models';
import style from './poll-groups-list.component.css';

interface Progress {
  answered: number;
  total: number;
}

/** Surveys, with how many of their questions the attendee has answered. */
@Component({
  selector: 'txPollGroupsList',
  inputs: { pollGroups: '<', onSelect: '&' },
  template: `
    <tx-poll-groups-list-item
      ng-repeat="group in $ctrl.getGroups() track by group.id"
      group="group"
    ></tx-poll-groups-list-item>
  `,
  style,
})
export class PollGroupsListComponent {
  pollGroups!: readonly PollGroupRecord[];
  onSelect!: (locals: { pollGroup: PollGroupRecord }) => void;

  private readonly participants = inject(ParticipantService);
  private readonly polls = inject(Poll).cache;
  private readonly responses = inject(PollResponse).cache;

  /** The polls that the attendee has answered, each once however often. */
  private readonly answered = derived(
    () => [this.responses.query(), this.participants.current()],
    (responses, me) =>
      new Set(
        responses
          .filter(({ person, anonymous_id }) => isOwn(me, person, anonymous_id))
          .map(({ poll }) => poll),
      ),
  );

  getGroups(): readonly PollGroupRecord[] {
    return this.pollGroups;
  }

  countAnswers({ id }: PollGroupRecord): Progress {
    const polls = this.polls.query({ pollgroup: id });
    const answered = polls.filter((poll) => this.answered().has(poll.id)).length;
    return { answered, total: polls.length };
  }

  getProgress(group: PollGroupRecord): string {
    const { answered, total } = this.countAnswers(group);
    return `${answered}/${total}`;
  }

  isComplete(group: PollGroupRecord): boolean {
    const { answered, total } = this.countAnswers(group);
    return answered === total;
  }

  onClick(group: PollGroupRecord): void {
    this.onSelect({ pollGroup: group });
  }
}

@Component({
  selector: 'txPollGroupsListItem',
  inputs: { group: '<' },
  require: { list: '^^txPollGroupsList' },
  template: `
    <button
      class="tx-row tx-poll-groups-list-item-progress-{{
        $ctrl.list.countAnswers($ctrl.group).answered
      }}"
      type="button"
      ng-class="{ 'is-complete': $ctrl.list.isComplete($ctrl.group) }"
      ng-click="$ctrl.list.onClick($ctrl.group)"
      tx-analytics
      tx-analytics-label="poll_list_item"
      tx-analytics-label-value="{{ $ctrl.group.id }}"
      tx-analytics-on="click"
    >
      <span class="tx-round-icon"><tx-icon name="forum"></tx-icon></span>
      <strong class="is-wide"
        ><bdi>{{ $ctrl.group.title }}</bdi></strong
      >
      <span class="progress">{{ $ctrl.list.getProgress($ctrl.group) }}</span>
    </button>
  `,
})
export class PollGroupsListItemComponent {
  group!: PollGroupRecord;
  list!: PollGroupsListComponent;
}

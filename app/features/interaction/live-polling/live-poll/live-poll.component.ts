import { records } from '@app/data/loading/records';
import {
  Poll,
  PollGroup,
  PollIntermission,
} from '@app/features/interaction/surveys/surveys.models';
import { Component, inject } from '@app/kit';
import '@app/shared/records/records-notice.component';
import { LivePollGroup, type LivePollGroupRecord } from '../live-polling.models';
import './live-poll-item.component';

/** Follows a presenter through the questions of a live poll. */
@Component({
  selector: 'txLivePoll',
  inputs: { livePollGroupId: '<' },
  template: `
    <tx-records-notice of="$ctrl.records"></tx-records-notice>
    <h1 class="tx-visually-hidden" ng-if="$ctrl.getPollGroup()">
      {{ $ctrl.getPollGroup().title }}
    </h1>
    <tx-live-poll-poll ng-if="$ctrl.isReady()" aria-live="polite"></tx-live-poll-poll>
  `,
  style: 'tx-live-poll { display: block; height: 100%; }',
})
export class LivePollComponent {
  livePollGroupId!: number;

  private readonly fetcher = inject('$txPollService');
  private readonly groups = inject(PollGroup).cache;
  private readonly intermissions = inject(PollIntermission).cache;
  private readonly navigation = inject('$txNavigation');
  private readonly polls = inject(Poll).cache;
  private readonly states = inject(LivePollGroup).cache;

  readonly records = records({
    record: {
      cached: () => (this.getPollGroup() ? this.getLivePollGroup() : undefined),
      ask: (app) => this.fetcher.fetch(app),
    },
  });

  $onInit(): void {
    this.navigation.stamp();
  }

  isReady(): boolean {
    return !!this.records.record;
  }

  /** What the presenter shows at the moment. */
  getLivePollGroup(): LivePollGroupRecord | undefined {
    return this.states.single(this.livePollGroupId);
  }

  /** Holds the questions. */
  getPollGroup(): PollGroup | undefined {
    return this.groups.query({ livepollgroup: this.livePollGroupId })[0];
  }

  getPolls(): readonly Poll[] {
    return this.polls.query({ pollgroup: this.getPollGroup()?.id });
  }

  getIntermissions(): readonly PollIntermission[] {
    return this.intermissions.query({ pollgroup: this.getPollGroup()?.id });
  }
}

import { records } from '@app/data/loading/records';
import { Component, derived, inject } from '@app/kit';
import { searchedList } from '@app/shared/search/searched-list';
import '@app/shared/search/searched-list.component';
import type { AppComponent } from '@app/shell/app/app.component';
import { Poll, PollGroup, PollResponse, type PollGroupRecord } from '../surveys.models';
import './poll-groups-list.component';

/** The surveys that the signed-in attendee has answered. */
@Component({
  selector: 'txSurveyPersonal',
  require: { txApp: '^^txApp' },
  template: `
    <tx-searched-list
      list="$ctrl.list"
      of="$ctrl.records"
      name="surveys"
      empty="NO_SURVEYS_PERSONAL"
      heading="SURVEYS_MY_SURVEYS"
    >
      <tx-poll-groups-list
        class="tx-list"
        poll-groups="$ctrl.list.found()"
        on-select="$ctrl.openPollGroup(pollGroup)"
      ></tx-poll-groups-list>
      <button
        class="tx-button"
        type="button"
        ng-if="$ctrl.hasAnsweredNone()"
        tx-open-module="::{ type: 'survey' }"
        translate="SURVEYS"
      ></button>
      <button
        class="tx-button"
        type="button"
        ng-if="$ctrl.getUser()"
        ng-disabled="$ctrl.exporting"
        ng-click="$ctrl.emailPersonalSurveys()"
        translate="SURVEYS_EMAIL_PERSONAL"
      ></button>
    </tx-searched-list>
  `,
})
export class MySurveysComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  exporting = false;

  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly Group = inject(PollGroup);
  private readonly failures = inject('$txFailures');
  private readonly fetcher = inject('$txPollService');
  private readonly navigation = inject('$txNavigation');
  private readonly polls = inject(Poll).cache;
  private readonly responses = inject(PollResponse).cache;
  private readonly routes = inject('SurveyRoutes');
  private readonly toasts = inject('$txToast');
  private readonly token = inject('$txAuthToken');

  readonly records = records({
    lists: {
      surveys: (app) =>
        Promise.all([
          this.fetcher.fetchPollGroups(app),
          this.fetcher.fetchPolls(app),
          this.fetcher.fetchPollResponses(app),
        ]),
    },
  });

  readonly getPollGroups = derived(
    () => [
      this.Group.cache.query({ livepollgroup: null }),
      this.polls.query(),
      this.responses.query(),
      this.token.getPerson()?.id,
    ],
    (groups, polls, responses, me) => {
      const own = responses.filter(({ person }) => !!me && person === me);
      const answered = new Set(own.map(({ poll }) => poll));
      const ofGroups = polls.filter(({ id }) => answered.has(id)).map(({ pollgroup }) => pollgroup);
      return groups.filter(({ id }) => ofGroups.includes(id));
    },
  );

  readonly list = searchedList(
    () => this.getPollGroups(),
    ({ title }) => [title],
  );

  $onInit(): void {
    this.navigation.stamp();
  }

  openPollGroup({ id }: PollGroupRecord): void {
    void this.$state.go(this.routes.SURVEY_MODULE_POLL_GROUP, { pollGroupId: id });
  }

  /** Whether that is certain: then it is time to go to one. */
  hasAnsweredNone(): boolean {
    return this.records.lists.surveys === 'loaded' && this.getPollGroups().length === 0;
  }

  /** Whose answers can be sent: nobody's for a visitor. */
  getUser(): string | undefined {
    return this.token.getUsername();
  }

  async emailPersonalSurveys(): Promise<void> {
    this.exporting = true;
    try {
      await this.Group.emailPersonalSurveys(this.txApp.getUrlName(), this.getUser()!);
      void this.toasts.success(this.$translate.instant('SURVEYS_EMAIL_TOAST'));
    } catch (failure) {
      this.failures.tell(failure);
    } finally {
      this.exporting = false;
    }
  }
}

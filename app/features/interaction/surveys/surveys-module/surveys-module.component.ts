import { moduleRecords } from '@app/data/loading/records';
import { Component, derived, inject } from '@app/kit';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import '@app/shared/ordering/list-order-filter.service';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import { PollGroup, SurveyModule, type PollGroupRecord } from '../surveys.models';
import './poll-groups-list.component';

/** The surveys of a module. */
@Component({
  selector: 'txSurveyModule',
  require: { txApp: '^^txApp' },
  template: `
    <tx-records-notice of="$ctrl.records"></tx-records-notice>
    <div class="tx-list-screen" ng-if="$ctrl.isReady()" tx-scroll-container>
      <tx-search ng-model="$ctrl.search"></tx-search>
      <div class="tx-page">
        <tx-poll-groups-list
          class="tx-list"
          ng-if="$ctrl.getPollGroups().length > 0"
          poll-groups="$ctrl.getPollGroups()"
          on-select="$ctrl.openPollGroup(pollGroup)"
        ></tx-poll-groups-list>
        <tx-records-notice
          ng-if="$ctrl.getPollGroups().length === 0"
          of="$ctrl.records"
          list="groups"
          empty="{{ $ctrl.search ? 'NO_SURVEYS' : 'SURVEYS_NO_DATA_MESSAGE' }}"
        ></tx-records-notice>
      </div>
    </div>
  `,
})
export class SurveysModuleComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  search = '';

  private readonly $state = inject('$state');
  private readonly fetcher = inject('$txPollService');
  private readonly groups = inject(PollGroup).cache;
  private readonly menu = inject(SidebarRightService);
  private readonly order = inject('$txListOrderFilter');
  private readonly routes = inject('SurveyRoutes');
  private readonly token = inject('$txAuthToken');

  readonly records = moduleRecords(SurveyModule, {
    groups: (app) => this.fetcher.fetchPollGroups(app),
  });

  readonly getPollGroups = derived(
    () => [this.getListed(), this.search.toLowerCase()],
    (groups, text) => groups.filter(({ title }) => title.toLowerCase().includes(text)),
  );

  isReady(): boolean {
    return !!this.records.record;
  }

  openPollGroup({ id, login_required }: PollGroupRecord): void {
    if (login_required && !this.token.isAuthenticated()) void this.menu.open();
    else void this.$state.go(this.routes.SURVEY_MODULE_POLL_GROUP, { pollGroupId: id });
  }

  /** Those that the organiser listed may be live polls, too. */
  private getListed(): readonly PollGroupRecord[] {
    const { survey_display, pollgroups, pollgroup_ordering } = this.records.record!;
    const groups = this.groups.query(
      survey_display === 'all' ? { app: this.txApp.getUrlName(), livepollgroup: null } : pollgroups,
    );
    return this.order.order(groups, pollgroup_ordering);
  }
}

import { moduleRecords } from '@app/data/loading/records';
import { Component, inject } from '@app/kit';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import '@app/shared/ordering/list-order-filter.service';
import '@app/shared/records/records-notice.component';
import { searchedList } from '@app/shared/search/searched-list';
import '@app/shared/search/searched-list.component';
import type { AppComponent } from '@app/shell/app/app.component';
import { PollGroup, SurveyModule, type PollGroupRecord } from '../surveys.models';
import './poll-groups-list.component';

/** The surveys of a module. */
@Component({
  selector: 'txSurveyModule',
  require: { txApp: '^^txApp' },
  template: `
    <tx-records-notice of="$ctrl.records"></tx-records-notice>
    <tx-searched-list
      ng-if="$ctrl.isReady()"
      list="$ctrl.list"
      of="$ctrl.records"
      name="groups"
      empty="SURVEYS_NO_DATA_MESSAGE"
    >
      <tx-poll-groups-list
        class="tx-list"
        poll-groups="$ctrl.list.found()"
        on-select="$ctrl.openPollGroup(pollGroup)"
      ></tx-poll-groups-list>
    </tx-searched-list>
  `,
})
export class SurveysModuleComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;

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

  readonly list = searchedList(
    () => this.getListed(),
    ({ title }) => [title],
  );

  isReady(): boolean {
    return !!this.records.record;
  }

  openPollGroup({ id, login_required }: PollGroupRecord): void {
    if (login_required && !this.token.isAuthenticated()) void this.menu.open();
    else void this.$state.go(this.routes.SURVEY_MODULE_POLL_GROUP, { pollGroupId: id });
  }

  /** Groups that the organiser listed by hand may be live polls, too. */
  private getListed(): readonly PollGroupRecord[] {
    const { survey_display, pollgroups, pollgroup_ordering } = this.records.record!;
    const groups = this.groups.query(
      survey_display === 'all' ? { app: this.txApp.getUrlName(), livepollgroup: null } : pollgroups,
    );
    return this.order.order(groups, pollgroup_ordering);
  }
}

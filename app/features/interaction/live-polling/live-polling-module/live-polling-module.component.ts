import { records } from '@app/data/loading/records';
import { Component, inject, lifetime } from '@app/kit';
import '@app/shared/records/records-notice.component';
import { LivePollingModule, type LivePollingModuleRecord } from '../live-polling.models';

/** Leads on to the live poll of a module, or says that there is none. */
@Component({
  selector: 'txLivepollingModule',
  template: `
    <tx-records-notice of="$ctrl.records"></tx-records-notice>
    <p
      class="tx-empty"
      ng-if="$ctrl.records.record && !$ctrl.getGroupId()"
      translate="LIVE_POLL_NOT_LINKED"
    ></p>
  `,
})
export class LivePollingModuleComponent {
  private readonly $state = inject('$state');
  private readonly fetch = inject('$txResourceService').curryModuleResourceFetcher(
    inject(LivePollingModule),
  );
  private readonly id = parseInt(inject('$uiRouterGlobals').params['id'] as string, 10);
  private readonly life = lifetime();
  private readonly navigation = inject('$txNavigation');
  private readonly routes = inject('SurveyRoutes');
  private readonly settings = inject(LivePollingModule).cache;
  /** Organisers may have linked another poll since the device's copy was written. */
  private isAnswered = false;
  private isLeaving = false;

  readonly records = records({
    record: {
      cached: () => (this.isAnswered ? this.getSettings() : undefined),
      ask: (app) => this.fetch(app, this.id).finally(() => (this.isAnswered = true)),
    },
  });

  $doCheck(): void {
    const livePollGroupId = this.getGroupId();
    if (livePollGroupId && !this.isLeaving) void this.leadOn(livePollGroupId);
  }

  private async leadOn(livePollGroupId: number): Promise<void> {
    this.isLeaving = true;
    if (!(await this.life.stays())) return;
    // "Back" shall not lead here, from where it would go on again.
    this.navigation.forget();
    const options = { location: 'replace' } as const;
    void this.$state.go(this.routes.LIVE_POLLING, { livePollGroupId }, options);
  }

  getGroupId(): number | null | undefined {
    return this.records.record?.livepollgroup;
  }

  private getSettings(): LivePollingModuleRecord | undefined {
    return this.settings.query({ module: this.id })[0];
  }
}

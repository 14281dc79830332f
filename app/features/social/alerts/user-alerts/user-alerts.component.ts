import type { IPromise } from 'angular';
import { Component, derived, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../alerts-list/alerts-list.component';
import type { Alert } from '../alerts.models';
import template from './user-alerts.component.html';

/** The organisers' alerts to the attendee, and those that they have put away. */
@Component({ selector: 'txUserAlerts', require: { txApp: '^^txApp' }, template })
export class UserAlertsComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  /**
   * As they were when the screen was opened: an alert that is put away keeps its place, so that one can take it out
   * again at once.
   */
  unarchivedAlerts: readonly Alert[] = [];
  showArchived = false;

  private readonly state = inject('$txAlertService');
  private readonly navigation = inject('$txNavigation');
  private readonly token = inject('$txAuthToken');
  readonly records = records({ lists: { alerts: () => this.syncAlerts() } });

  private readonly sorted = derived(
    () => [this.state.getUnarchived(this.txApp.getUrlName())],
    (alerts) => alerts.toSorted((a, b) => +b.start - +a.start),
  );

  constructor() {
    // Whose alerts they are may show only when the profile has come.
    inject('$scope').$watch(
      () => this.token.getPerson(),
      () => this.take(),
    );
  }

  $onInit(): void {
    this.navigation.stamp();
  }

  setQuery(): { app: string } {
    return { app: this.txApp.getUrlName() };
  }

  syncAlerts(): IPromise<void> {
    return this.state.refreshCache(this.setQuery().app).then(() => this.take());
  }

  getArchived(): readonly Alert[] {
    return this.state.getArchived(this.txApp.getUrlName());
  }

  getUnarchived(): readonly Alert[] {
    return this.sorted();
  }

  isEmpty(): boolean {
    return this.unarchivedAlerts.length + this.getArchived().length === 0;
  }

  private take(): void {
    this.unarchivedAlerts = this.getUnarchived();
  }
}

import type { IPromise } from 'angular';
import { Component, derived, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import type { Person } from '@app/data/people/people.models';
import '@app/shared/menu/tab.directive';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../alerts-list/alerts-list.component';
import type { Alert } from '../alerts.models';
import template from './user-alerts.component.html';

/** The organisers' alerts to the attendee, and those that they have put away. */
@Component({
  selector: 'txUserAlerts',
  require: { txApp: '^^txApp' },
  template,
  style: 'tx-user-alerts .tx-tabs > [role="tab"] { flex: 1; }',
})
export class UserAlertsComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  showArchived = false;

  private readonly state = inject('$txAlertService');
  private readonly navigation = inject('$txNavigation');
  private readonly token = inject('$txAuthToken');
  private person?: Person;
  /** The ids of the latest `unarchivedAlerts`. */
  private shown = new Set<number>();

  readonly records = records({ lists: { alerts: () => this.syncAlerts() } });

  /** Latest first. */
  readonly getUnarchived = derived(
    () => [this.state.getUnarchived(this.txApp.getUrlName())],
    latestFirst,
  );

  private readonly inPlace = derived(
    () => [this.getUnarchived(), this.getArchived(), this.token.getPerson()],
    (alerts, archived, person) => {
      if (person !== this.person) this.shown.clear();
      this.person = person;
      const all = latestFirst([...alerts, ...archived.filter(({ id }) => this.shown.has(id))]);
      this.shown = new Set(all.map(({ id }) => id));
      return all;
    },
  );

  /**
   * An alert that is put away keeps its place while the screen is open, so that one can take it out again at once. New
   * ones show, too: no popup tells of them here.
   */
  get unarchivedAlerts(): readonly Alert[] {
    return this.inPlace();
  }

  $onInit(): void {
    this.navigation.stamp();
  }

  setQuery(): { app: string } {
    return { app: this.txApp.getUrlName() };
  }

  syncAlerts(): IPromise<void> {
    return this.state.refreshCache(this.setQuery().app);
  }

  getArchived(): readonly Alert[] {
    return this.state.getArchived(this.txApp.getUrlName());
  }

  getShown(): readonly Alert[] {
    return this.showArchived ? this.getArchived() : this.unarchivedAlerts;
  }

  isEmpty(): boolean {
    return this.unarchivedAlerts.length + this.getArchived().length === 0;
  }
}

function latestFirst(alerts: readonly Alert[]): Alert[] {
  return [...alerts].sort((a, b) => +b.start - +a.start);
}

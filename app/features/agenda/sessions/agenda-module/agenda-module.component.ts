import { Component, inject, later } from '@app/kit';
import { moduleRecords } from '@app/data/loading/records';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { AgendaModule } from '../sessions.models';

/** The frame of an agenda's screens: reads all that they show, and stands once its settings are there. */
@Component({
  selector: 'txAgendaModule',
  require: { txApp: '^^txApp', txModule: '^^txModule' },
  template: `
    <ui-view ng-if="$ctrl.isReady()"></ui-view>
    <tx-records-notice of="$ctrl.records"></tx-records-notice>
  `,
})
export class AgendaModuleComponent {
  txApp!: AppComponent;
  txModule!: ModuleComponent;

  private readonly agenda = inject('$txAgendaService');
  // Not needed before the first frame.
  private readonly documents = later('$txDocumentService');
  private readonly maps = later('$txMapService');
  private readonly people = later('$txPeopleService');
  private readonly polls = later('$txPollService');

  readonly records = moduleRecords(AgendaModule, {
    sessions: (app) => this.agenda.fetchSessions(app),
    tracks: (app) => this.agenda.fetchTracks(app),
    maps: (app) => this.maps().fetchMaps(app),
    pindrops: (app) => this.maps().fetchPindrops(app),
    places: (app) => this.maps().fetchStaticTextLocations(app),
    // For the sessions' own pages.
    visibility: (app) => this.people().fetchPeopleVisibility(app),
    documents: (app) => this.documents().fetchDocuments(app),
    polls: (app) => this.polls().fetchPollGroups(app),
  });

  isReady(): boolean {
    return !!this.records.record;
  }

  /** Whether more to filter by may still come. */
  isFilterLoading(): boolean {
    const { sessions, tracks, maps, pindrops, places } = this.records.lists;
    return [sessions, tracks, maps, pindrops, places].includes('loading');
  }

  getAgendaModule(): AgendaModule | undefined {
    return this.records.record;
  }

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  getModuleId(): number {
    return this.txModule.getModule().id;
  }
}

import type { IPromise } from 'angular';
import { Component, inject, later, lifetime } from '@app/kit';
import type { AppComponent } from '@app/shell/app/app.component';
import '@app/shell/modules/module-failed/module-failed.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { AgendaModule, Session } from '../sessions.models';

/** The frame of an agenda's screens: reads anew all that they show, and stands once its settings are there. */
@Component({
  selector: 'txAgendaModule',
  require: { txApp: '^^txApp', txModule: '^^txModule' },
  template: `
    <ui-view ng-if="$ctrl.isReady()"></ui-view>
    <tx-module-failed ng-if="$ctrl.hasFailed && !$ctrl.isReady()"></tx-module-failed>
  `,
})
export class AgendaModuleComponent {
  txApp!: AppComponent;
  txModule!: ModuleComponent;
  /** How the latest request for the sessions stands; those of before show all the while. */
  sessions: 'loading' | 'loaded' | 'failed' = 'loading';
  /** Whether more to filter by may still come. */
  isFilterLoading = true;
  hasFailed = false;

  private readonly $q = inject('$q');
  private readonly agenda = inject('$txAgendaService');
  private readonly life = lifetime();
  private readonly settings = inject(AgendaModule).cache;
  private readonly known = inject(Session).cache;
  // Not needed before the first picture.
  private readonly documents = later('$txDocumentService');
  private readonly maps = later('$txMapService');
  private readonly people = later('$txPeopleService');
  private readonly polls = later('$txPollService');

  $onInit(): void {
    const app = this.getAppUrl();
    // Sessions that are here already show first: a dozen requests would hold a slow phone up.
    if (this.isReady() && this.known.query().length > 0) {
      this.life.afterPicture(() => this.readAnew(app));
    } else {
      this.readAnew(app);
    }
  }

  isReady(): boolean {
    return !!this.getAgendaModule();
  }

  getAgendaModule(): AgendaModule | undefined {
    return this.settings.single(this.getModuleId());
  }

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  getModuleId(): number {
    return this.txModule.getModule().id;
  }

  private readAnew(app: string): void {
    this.agenda.fetchAgendaModule(app, this.getModuleId()).catch(() => (this.hasFailed = true));
    const maps = this.maps();
    const sessions = this.agenda.fetchSessions(app);
    sessions.then(
      () => (this.sessions = 'loaded'),
      () => (this.sessions = 'failed'),
    );
    void this.settle([
      sessions,
      this.agenda.fetchTracks(app),
      maps.fetchMaps(app),
      maps.fetchPindrops(app),
      maps.fetchStaticTextLocations(app),
    ]).then(() => (this.isFilterLoading = false));
    void this.settle([
      this.people().fetchPeopleVisibility(app),
      this.documents().fetchDocuments(app),
      this.polls().fetchPollGroups(app),
    ]);
  }

  /** Waits for the end of them all; where one fails, what was read before serves on. */
  private settle(answers: IPromise<unknown>[]): IPromise<unknown> {
    return this.$q.all(answers.map((answer) => answer.catch(() => undefined)));
  }
}

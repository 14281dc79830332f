import type { IOnChangesObject, IPromise } from 'angular';
import { h, thunk, type VNode } from 'snabbdom';
import { Component, derived, inject } from '@app/kit';
import type { App } from '@app/data/app/app.models';
import { LocationsService } from '@app/features/agenda/maps';
import { APP_TIME_12, APP_TIME_24, formatDate } from '@app/shared/dates/dates';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import '@app/shared/lists/long-list.component';
import '@app/shared/nodes/nodes';
import type { AnalyticsDirective } from '@app/shell/analytics/analytics.directive';
import type { AppComponent } from '@app/shell/app/app.component';
import '@app/shell/errors/failures.service';
import { FreePlacesService } from '../free-places.service';
import { PersonalAgendaService } from '../personal-agenda.service';
import { AgendaFilter, type Session, type SessionCapacity } from '../sessions.models';
import { getSurface, sessionCard, type CardSurroundings } from './session-card';
import { sessionDateRange } from './session-date-range';
import style from './session-cards.component.css';

/** "Talk 2" comes before "Talk 10". */
const { compare } = new Intl.Collator('en', { numeric: true, sensitivity: 'accent' });

/** Sessions as cards, by their start. */
@Component({
  selector: 'txAgendaListBeta',
  inputs: { sessions: '<', capacities: '<?', showDayDate: '<?', showMySchedule: '<?' },
  require: { txApp: '^^txApp', analytics: '?^^txAnalytics' },
  template: `
    <tx-long-list
      items="$ctrl.ordered()"
      row="$ctrl.card()"
      on-tap="$ctrl.onTap(item, event)"
      row-height="130"
    ></tx-long-list>
  `,
  style,
})
export class SessionCardsComponent {
  sessions!: readonly Session[];
  /** Where it is given, sessions can be followed. */
  capacities?: readonly SessionCapacity[];
  showDayDate?: boolean;
  showMySchedule?: boolean;
  txApp!: AppComponent;
  analytics?: AnalyticsDirective;

  private readonly $q = inject('$q');
  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly agenda = inject(PersonalAgendaService);
  private readonly chips = inject('$vdChip');
  private readonly failures = inject('$txFailures');
  private readonly free = inject(FreePlacesService);
  private readonly locations = inject(LocationsService);
  private readonly places = inject('$vdLocation');
  private readonly routes = inject('AgendaRoutes');
  private readonly sidebar = inject(SidebarRightService);
  private readonly textOf = inject('unlessEnglishFilter');
  private readonly token = inject('$txAuthToken');
  private readonly tracks = inject(AgendaFilter).cache;

  /** Sessions whose places a tap on their star has told since the last list. */
  private readonly answered = new Set<number>();

  /** What the cards have in common. Tracks, places and the event's texts may come after the sessions. */
  private readonly around = derived(
    () => [
      this.txApp.getApp(),
      !!this.capacities,
      this.showDayDate,
      document.documentElement.lang,
      getSurface(),
      this.tracks.query(),
      this.locations.version,
    ],
    (app) => this.getSurroundings(app),
  );
  readonly ordered = derived(
    () => [this.sessions, this.showMySchedule, this.agenda.getIds()],
    (sessions, showMySchedule) => {
      const shown = showMySchedule
        ? sessions.filter((session) => this.isInPersonalAgenda(session))
        : sessions;
      return [...shown].sort((a, b) => +a.start - +b.start || compare(a.title, b.title));
    },
  );
  readonly card = derived(
    () => [this.around(), this.sessions, this.agenda.getIds(), this.free.known],
    (around) => (session: Session) => this.toCard(session, around),
  );

  $onChanges({ capacities }: IOnChangesObject): void {
    if (!capacities) return;
    // The list may have been asked for before a tap; the next one knows of it.
    const listed = (this.capacities ?? []).filter(({ id }) => !this.answered.has(id));
    this.answered.clear();
    this.free.note(this.txApp.getUrlName(), listed);
  }

  onTap(session: Session, event: Event): void {
    const target = event.target as Element;
    const star = target.closest('.star');
    if (star) {
      star.setAttribute('aria-busy', 'true');
      void this.togglePersonalAgenda(session).then(() => star.removeAttribute('aria-busy'));
    } else if (target.closest('.content')) {
      this.openSession(session);
      this.createAnalytics(session.id);
    }
  }

  openSession(session: Session): void {
    void this.$state.go(this.routes.SESSION, { sessionId: session.id });
  }

  togglePersonalAgenda({ app, id }: Session): IPromise<void> {
    if (!this.token.isAuthenticated()) {
      void this.sidebar.open();
      return this.$q.resolve();
    }
    return this.agenda.togglePersonalAgenda(id).then(
      (followed) => {
        const { remaining_places } = followed ?? {};
        if (remaining_places != null) {
          this.answered.add(id);
          this.free.note(app, [{ id, remaining_places }]);
        }
      },
      // The star stays as it was.
      (failure) => this.failures.tell(failure),
    );
  }

  isInPersonalAgenda({ id }: Session): boolean {
    return this.token.isAuthenticated() && this.agenda.isInPersonalAgenda(id);
  }

  createAnalytics(id: number): void {
    this.analytics?.createAnalytics({
      label: 'agenda_list_item',
      label_value: id,
      event: 'CLICK',
      parent: this.analytics.getAnalytics(),
    });
  }

  private toCard(session: Session, around: CardSurroundings): VNode {
    return thunk('li', session.id, sessionCard, [
      session,
      around,
      this.free.of(session) ?? session.remaining_places,
      session.isNow(),
      this.isInPersonalAgenda(session),
    ]);
  }

  private getSurroundings(app?: App): CardSurroundings {
    const zone = app?.timezone;
    const format = app?.twenty_four_hour_time ? APP_TIME_24 : APP_TIME_12;
    const address = this.$state.href(this.routes.SESSION, { sessionId: 0 }).slice(0, -1);
    return {
      address: ({ id }) => address + id,
      day: this.showDayDate ? ({ start }) => formatDate(start, 'D MMM', zone) : undefined,
      time: (session) => sessionDateRange(session, zone, format),
      locations: ({ location }) =>
        this.locations
          .query(location)
          .map(({ location_name }) => this.places.create(location_name)),
      tracks: ({ tracks }) => {
        const ids = tracks ?? [];
        // The event's tracks come after its sessions: their line is there by then.
        if (ids.length > 0 && this.tracks.query().length === 0) return [h('span', '\u00a0')];
        return ids
          .map((id) => this.tracks.single(id))
          .filter((track) => track !== undefined)
          .sort((a, b) => a.order - b.order)
          .map(({ name, bg_colour }) => this.chips.create(name, bg_colour));
      },
      places: (left) =>
        this.textOf(undefined, `${left} ${left === 1 ? 'slot' : 'slots'} left`) || `${left}`,
      starLabel: this.capacities && this.$translate.instant('AGENDA_NAV_MY_SCHEDULE'),
    };
  }
}

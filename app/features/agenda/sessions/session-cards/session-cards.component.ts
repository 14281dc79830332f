import type { IOnChangesObject, IPromise } from 'angular';
import { attributesModule, h, init, styleModule, thunk, type VNode } from 'snabbdom';
import { afterPicture, Component, inject, lifetime } from '@app/kit';
import type { App } from '@app/data/app/app.models';
import { LocationsService } from '@app/features/agenda/maps';
import { APP_TIME_12, APP_TIME_24, formatDate } from '@app/shared/dates/dates';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import type { AnalyticsDirective } from '@app/shell/analytics/analytics.directive';
import type { AppComponent } from '@app/shell/app/app.component';
import '@app/shell/errors/failures.service';
import { PersonalAgendaService } from '../personal-agenda.service';
import { AgendaFilter, type Session, type SessionCapacity } from '../sessions.models';
import { CARD, sessionCard, type CardSurroundings } from './session-card';
import { sessionDateRange } from './session-date-range';
import style from './session-cards.component.css';

const patch = init([attributesModule, styleModule]);

/** "Talk 2" comes before "Talk 10". */
const { compare } = new Intl.Collator('en', { numeric: true, sensitivity: 'accent' });

/** A usual card with the gap below it, and a low one. */
const CARD_HEIGHT = 130;
const LOW_CARD = 96;
/** What every list has above it: the frame's header, days, search. */
const ABOVE = 200;
/** How many cards are drawn, or taken out one by one, without a wait that people notice. */
const BATCH = 30;
/** Cards that the browser lays out, or passes over, together. */
const GROUP = 10;

/**
 * Sessions as cards, by their start. The whole list is one tree of light nodes; what differs from the last
 * one is written to the page. So a long day costs the page's digests nothing. What is in view is drawn at
 * once, the rest behind it.
 */
@Component({
  selector: 'txAgendaListBeta',
  inputs: { sessions: '<', capacities: '<?', showDayDate: '<?', showMySchedule: '<?' },
  require: { txApp: '^^txApp', analytics: '?^^txAnalytics' },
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
  private readonly host = inject('$element')[0]!;
  private readonly history = inject('$txNavigation');
  private readonly life = lifetime();
  private readonly locations = inject(LocationsService);
  private readonly places = inject('$vdLocation');
  private readonly routes = inject('AgendaRoutes');
  private readonly sidebar = inject(SidebarRightService);
  private readonly token = inject('$txAuthToken');
  private readonly tracks = inject(AgendaFilter).cache;

  /** Free places by session: as listed when the screen opened, and as answered to taps on a star since. */
  private listed = new Map<number, number>();
  private readonly answered = new Map<number, number>();

  private tree!: VNode | HTMLElement;
  private isStale = true;
  /** What the cards have in common, with the event's record, language, places and tracks it was made of. */
  private around?: CardSurroundings;
  private app?: App;
  private language = '';
  private version = 0;
  /** The cards in their order. */
  private ordered: readonly Session[] = [];
  /** How many of them lie in view, and how many are drawn. */
  private near = 0;
  private drawn = 0;
  /** Calls off what is still to be drawn. */
  private stop = () => undefined as void;

  $onInit(): void {
    this.startAnew();
    this.host.addEventListener('click', (event) => this.onClick(event));
    // The profile may come after the sessions, and sessions are followed on other screens too.
    this.life.follow(this.agenda.ids$, () => (this.isStale = true));
    this.life.onEnd(() => this.stop());
    // Back from a session, the list will be scrolled to where it was.
    const scrolled = (this.history.getData('scrollTop') as number | undefined) ?? 0;
    if (scrolled) this.near = cardsWithin(scrolled + screen.height, LOW_CARD);
  }

  $onChanges({ capacities, showDayDate }: IOnChangesObject): void {
    if (capacities) {
      const list = this.capacities ?? [];
      this.listed = new Map(list.map(({ id, remaining_places }) => [id, remaining_places]));
    }
    if (capacities || showDayDate) this.around = undefined;
    this.isStale = true;
  }

  $doCheck(): void {
    // Tracks and places may come after the sessions that name them, and the texts of the event's language.
    const version = this.tracks._v + this.locations.version;
    const app = this.txApp.getApp();
    const { lang } = document.documentElement;
    const isSame = version === this.version && app === this.app && lang === this.language;
    if (!isSame) this.around = undefined;
    if (this.around && !this.isStale) return;
    this.version = version;
    this.app = app;
    this.language = lang;
    this.isStale = false;
    this.around ??= this.getSurroundings();
    const ordered = this.inOrder();
    if (isOtherList(this.ordered, ordered)) this.startAnew();
    this.ordered = ordered;
    this.draw(this.near);
  }

  openSession(session: Session): void {
    void this.$state.go(this.routes.SESSION, { sessionId: session.id });
  }

  togglePersonalAgenda({ id }: Session): IPromise<void> {
    if (!this.token.isAuthenticated()) {
      void this.sidebar.open();
      return this.$q.resolve();
    }
    return this.agenda.togglePersonalAgenda(id).then(
      (followed) => {
        const { remaining_places } = followed ?? {};
        if (remaining_places != null) this.answered.set(id, remaining_places);
        this.isStale = true;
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

  private inOrder(): Session[] {
    const shown = this.showMySchedule
      ? this.sessions.filter((session) => this.isInPersonalAgenda(session))
      : this.sessions;
    return [...shown].sort((a, b) => +a.start - +b.start || compare(a.title, b.title));
  }

  /** For another day or search: to take hundreds of cards out would keep the new ones waiting. */
  private startAnew(): void {
    for (const old of this.host.children) (old as HTMLElement).hidden = true;
    this.tree = this.host.appendChild(document.createElement('div'));
    this.near = cardsWithin(screen.height, CARD_HEIGHT);
    this.drawn = 0;
  }

  /** Draws at least so many cards, and goes on after the next frame until all are there. */
  private draw(count: number): void {
    this.drawn = Math.min(Math.max(this.drawn, count), this.ordered.length);
    this.tree = patch(this.tree, h('div', this.build()));
    this.stop();
    if (this.drawn === this.ordered.length && this.host.childElementCount === 1) return;
    this.stop = afterPicture(() => this.goOn());
  }

  /** The cards in view, then the others in groups: what is far away the browser passes over as a whole. */
  private build(): VNode[] {
    const cards = this.ordered.slice(0, this.drawn).map(this.toCard);
    const groups = [h('ul', cards.slice(0, this.near))];
    for (let start = this.near; start < cards.length; start += GROUP) {
      groups.push(h('ul.is-far', cards.slice(start, start + GROUP)));
    }
    return groups;
  }

  private goOn(): void {
    while (this.host.childElementCount > 1) this.host.firstElementChild!.remove();
    this.draw(this.drawn + BATCH);
  }

  private readonly toCard = (session: Session): VNode => {
    const places = this.answered.get(session.id) ?? this.listed.get(session.id);
    // Other screens show them too.
    if (places !== undefined) session.remaining_places = places;
    return thunk('li', session.id, sessionCard, [
      session,
      this.around,
      session.remaining_places,
      session.isNow(),
      this.isInPersonalAgenda(session),
    ]);
  };

  private getSurroundings(): CardSurroundings {
    const zone = this.app?.timezone;
    const format = this.app?.twenty_four_hour_time ? APP_TIME_24 : APP_TIME_12;
    const address = this.$state.href(this.routes.SESSION, { sessionId: 0 }).slice(0, -1);
    return {
      address: ({ id }) => address + id,
      day: this.showDayDate ? ({ start }) => formatDate(start, 'D MMM', zone) : undefined,
      time: (session) => sessionDateRange(session, zone, format),
      locations: ({ location }) =>
        this.locations
          .query(location)
          .map(({ location_name }) => this.places.create(location_name)),
      tracks: ({ tracks }) =>
        (tracks ?? [])
          .map((id) => this.tracks.single(id))
          .filter((track) => track !== undefined)
          .sort((a, b) => a.order - b.order)
          .map(({ name, bg_colour }) => this.chips.create(name, bg_colour)),
      starLabel: this.capacities && this.$translate.instant('AGENDA_NAV_MY_SCHEDULE'),
    };
  }

  /** One listener for all cards; new tabs and windows are the browser's. */
  private onClick(event: MouseEvent): void {
    const target = event.target as Element;
    const id = Number(target.closest(`[${CARD}]`)?.getAttribute(CARD));
    const session = this.sessions.find((candidate) => candidate.id === id);
    if (!session) return;
    const star = target.closest('.star');
    if (star) {
      star.setAttribute('aria-busy', 'true');
      void this.togglePersonalAgenda(session).then(() => star.removeAttribute('aria-busy'));
    } else if (target.closest('.content') && !(event.ctrlKey || event.metaKey || event.shiftKey)) {
      event.preventDefault();
      this.openSession(session);
      this.createAnalytics(id);
    }
  }
}

function cardsWithin(height: number, card: number): number {
  return Math.ceil((height - ABOVE) / card);
}

/** Whether more than a few sessions stand in one of both lists only. */
function isOtherList(before: readonly Session[], after: readonly Session[]): boolean {
  const ids = new Set(after.map(({ id }) => id));
  const staying = before.filter(({ id }) => ids.has(id)).length;
  return before.length > 0 && before.length + after.length - 2 * staying > BATCH;
}

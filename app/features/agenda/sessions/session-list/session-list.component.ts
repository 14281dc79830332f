import { isEqual } from 'es-toolkit';
import { defaultIfEmpty } from 'rxjs';
import { afterPicture, Component, derived, inject, intoPage, lifetime } from '@app/kit';
import { afterFirstScreen } from '@app/data/loading/first-screen';
import { LocationsService, type Location } from '@app/features/agenda/maps';
import { keptSearch } from '@app/shared/search/kept-search';
import type { AppComponent } from '@app/shell/app/app.component';
import { startsOn } from '../agenda-days';
import type { AgendaModuleComponent } from '../agenda-module/agenda-module.component';
import { followFreePlaces } from '../free-places.service';
import { KeptDay } from '../kept-day';
import { filterSessions, FilterMode, type SessionFilter } from '../session-filter';
import { searchMatcher } from '../session-search';
import { AgendaFilter, Session, type SessionCapacity } from '../sessions.models';
import template from './session-list.component.html';
import style from './session-list.component.css';

/** What the address holds of the list; all texts, as people may have typed them. */
interface ListParams {
  tracksOpen?: boolean;
  filterMode?: string;
  filters?: string[];
  locations?: string[];
}

const MY_SCHEDULE = 'mySchedule';

/** An agenda's sessions, one day at a time, narrowed by a search and a filter that the address keeps. */
@Component({
  selector: 'txAgendaModuleList',
  require: { txApp: '^^txApp', txAgendaModule: '^^txAgendaModule' },
  template,
  style,
})
export class SessionListComponent {
  txApp!: AppComponent;
  txAgendaModule!: AgendaModuleComponent;

  readonly search = keptSearch();
  filters: readonly number[] = [];
  locations: readonly number[] = [];
  filterMode = FilterMode.Additive;
  /** The instant at which the selected day starts in the event's zone. */
  date?: number;
  showMySchedule = false;

  capacities: readonly SessionCapacity[] = [];

  private readonly $state = inject('$state');
  private readonly filterService = inject('filterService');
  private readonly history = inject('$txNavigation');
  private readonly host = inject('$element')[0]!;
  private readonly keptDay = new KeptDay();
  private readonly life = lifetime();
  private readonly places = inject(LocationsService);
  private readonly sessionCache = inject(Session).cache;
  private readonly token = inject('$txAuthToken');
  private readonly trackCache = inject(AgendaFilter).cache;

  private dialogOpen = false;
  /** Calls off what the address is still to be told. */
  private stopUpdate = () => undefined as void;
  private isDialogAwaited = false;

  private readonly found = derived(
    () => [this.sessions, this.date, this.txApp.getApp()?.timezone, this.search.text],
    (sessions, date, zone, search) => {
      const isOnDay = startsOn(date, zone);
      const isFound = searchMatcher(search);
      return sessions
        .filter((session) => isOnDay(session) && isFound(session))
        .sort((a, b) => +a.start - +b.start);
    },
  );
  private readonly shown = derived(
    () => [this.found(), this.filters, this.locations, this.filterMode, phaseOf(this.found())],
    (found, filters, locations, filterMode): readonly Session[] => [
      ...filterSessions(found, { filters, locations, filterMode }),
    ],
  );
  /** What search and filter leave of all days. */
  private readonly matching = derived(
    () => [this.sessions, this.search.text, this.filters, this.locations, this.filterMode],
    (sessions, search, filters, locations, filterMode) =>
      filterSessions(sessions.filter(searchMatcher(search)), { filters, locations, filterMode }),
  );
  private readonly locationIds = derived(
    () => [this.sessions],
    (sessions) => [...new Set(sessions.flatMap(({ location }) => location ?? []))],
  );

  constructor() {
    followFreePlaces((told) => (this.capacities = told));
  }

  /** All of the agenda. */
  get sessions(): readonly Session[] {
    return this.sessionCache.query({ agenda: this.txAgendaModule.getModuleId() });
  }

  get tracks(): readonly AgendaFilter[] {
    return this.trackCache.query({ agenda: this.txAgendaModule.getModuleId() });
  }

  /** The sessions of the selected day that match search and filter. */
  get sessions_by_day(): readonly Session[] {
    return this.shown();
  }

  $onInit(): void {
    this.readAddress();
    this.date = this.keptDay.read();
    this.showMySchedule = this.isAuthenticated() && !!this.history.getData(MY_SCHEDULE);
    // What most people open next; without a network, too.
    void afterFirstScreen()
      .then(() => import('../session-page/session-page.component'))
      .catch(() => undefined);
  }

  /** The address changed without leaving the list, as by the browser's "back". */
  uiOnParamsChanged(): void {
    this.readAddress();
  }

  $doCheck(): void {
    this.keptDay.keep(this.date, this.txApp.getApp()?.timezone);
    if (this.isDialogAwaited) this.openAwaitedDialog();
  }

  $onDestroy(): void {
    this.stopUpdate();
  }

  getSessions(): readonly Session[] {
    return this.sessions;
  }

  getSelectedSessionDay(): readonly Session[] {
    return this.sessions_by_day;
  }

  getValue(): number | undefined {
    return this.date;
  }

  setValue(day: number | undefined): void {
    this.date = day;
  }

  getCurrentFilter(): SessionFilter {
    const { filters, locations, filterMode } = this;
    return { filters, locations, filterMode };
  }

  getDefaultFilterMode(): FilterMode {
    return this.txAgendaModule.getAgendaModule()?.filters_limit_results
      ? FilterMode.Subtractive
      : FilterMode.Additive;
  }

  isFiltered(): boolean {
    return this.filters.length > 0 || this.locations.length > 0;
  }

  /** Search or filter leave nothing of the selected day. */
  isNothingFound(): boolean {
    return this.sessions_by_day.length === 0 && (this.isFiltered() || !!this.search.text);
  }

  /** Search and filter leave something of another day: of the own schedule, where that shows. */
  isFoundElsewhere(): boolean {
    return this.matching().some((session) => !this.showMySchedule || this.isFollowed(session));
  }

  /** The attendee follows nothing of the selected day. */
  isScheduleEmpty(): boolean {
    const { sessions, showMySchedule } = this;
    return showMySchedule && sessions.length > 0 && !this.sessions_by_day.some(this.isFollowed);
  }

  showFilterButton(): boolean {
    return this.locationIds().length > 0 || this.tracks.length > 0;
  }

  isAuthenticated(): boolean {
    return this.token.isAuthenticated();
  }

  /** Whether the attendee follows any session of this agenda. */
  hasSavedSchedules(): boolean {
    return this.isAuthenticated() && this.sessions.some(this.isFollowed);
  }

  onSchedule(): void {
    this.history.setData(MY_SCHEDULE, (this.showMySchedule = false));
  }

  onMySchedule(): void {
    this.history.setData(MY_SCHEDULE, (this.showMySchedule = true));
  }

  /** From the "Filter" entry the address tells of the dialog first. */
  openFilterDialog(fromEntry = false): void {
    // Its script may take a while: a second tap brings no second dialog.
    if (this.dialogOpen && !this.isDialogAwaited) return;
    this.isDialogAwaited = false;
    this.dialogOpen = true;
    if (fromEntry) this.updateUrl();
    const chosen$ = this.filterService.show({
      currentFilter: this.getCurrentFilter(),
      filterMode: this.filterMode,
      sessions: this.sessions,
      allLocations: this.getAllLocations(),
      allFilters: this.tracks,
    });
    // Without anything to filter by there is no dialog.
    this.life.follow(chosen$.pipe(defaultIfEmpty(undefined)), (chosen) => {
      this.dialogOpen = false;
      if (chosen) {
        Object.assign(this, chosen);
        // Elsewhere than at its top the browser keeps what shows in its place: the banner would come above the edge.
        this.host.querySelector('.tx-agenda-screen')!.scrollTop = 0;
      }
      this.updateUrlSoon();
    });
  }

  clearFilters(): void {
    this.filters = [];
    this.locations = [];
    this.filterMode = this.getDefaultFilterMode();
    this.updateUrlSoon();
  }

  updateUrl(): void {
    const { dialogOpen: tracksOpen, filterMode, locations, filters } = this;
    const params = { tracksOpen, filterMode, locations, filters };
    void this.$state.go('.', params, { location: 'replace' });
  }

  private readonly isFollowed = ({ id }: Session): boolean =>
    this.token.getPerson()?.personal_agenda?.includes(id) ?? false;

  /** To go to an address takes the router longer than the list takes to change. */
  private updateUrlSoon(): void {
    this.stopUpdate();
    this.stopUpdate = afterPicture(intoPage(() => this.updateUrl()));
  }

  /** When the address asks for the dialog, what can be chosen there comes a little later. */
  private openAwaitedDialog(): void {
    const isHere =
      this.sessions.length > 0 &&
      this.tracks.length > 0 &&
      this.getAllLocations().length === this.locationIds().length;
    if (!isHere && this.txAgendaModule.isFilterLoading()) return;
    this.openFilterDialog();
  }

  private getAllLocations(): readonly Location[] {
    return this.places.query(this.locationIds());
  }

  private readAddress(): void {
    const { tracksOpen, filters, locations, filterMode } = this.$state.params as ListParams;
    if (tracksOpen && !this.dialogOpen) this.dialogOpen = this.isDialogAwaited = true;
    const mode = Object.values(FilterMode).find((known) => known === filterMode);
    const named = {
      filters: toIds(filters),
      locations: toIds(locations),
      filterMode: mode ?? this.getDefaultFilterMode(),
    };
    // The very same lists go on: what is derived from them stays.
    if (!isEqual(named, this.getCurrentFilter())) Object.assign(this, named);
  }
}

function toIds(texts: readonly string[] = []): number[] {
  return texts.filter((text) => /^\d+$/.test(text)).map(Number);
}

/** Changes whenever one of these sessions begins or is over: their cards say which are on. */
function phaseOf(sessions: readonly Session[]): number {
  const now = Date.now();
  let passed = 0;
  for (const { start, end } of sessions) passed += Number(+start <= now) + Number(+end < now);
  return passed;
}

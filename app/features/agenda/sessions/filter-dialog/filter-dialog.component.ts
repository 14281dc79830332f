import {
  ChangeDetectionStrategy,
  Component,
  computed,
  CUSTOM_ELEMENTS_SCHEMA,
  inject,
  input,
  signal,
  type OnInit,
  type WritableSignal,
} from '@angular/core';
import type { Location } from '@app/features/agenda/maps';
import type { Dialog } from '@app/shared/dialogs/dialog';
import { TranslatePipe } from '@app/shared/languages/translate.pipe';
import { filterSessions, FilterMode, type SessionFilter } from '../session-filter';
import type { SessionRecord, TrackRecord } from '../sessions.models';
import { FilterCustomRadioComponent } from './filter-custom-radio.component';
import {
  FilterDialogService,
  FilterRadioState,
  type Selections,
  type TrackNode,
} from './filter-dialog.service';

type Filtered = Pick<SessionRecord, 'tracks' | 'location'>;

/** What can be filtered by, and the filter so far. */
export interface FilterDialogData {
  /** The sessions that each mode counts. */
  sessions: readonly Filtered[];
  allFilters: readonly TrackRecord[];
  allLocations: readonly Location[];
  currentFilter: SessionFilter;
  filterMode: FilterMode;
}

/** Where attendees choose tracks and places, and how these combine. Nothing counts before it is saved. */
@Component({
  selector: 'tx-filter',
  imports: [FilterCustomRadioComponent, TranslatePipe],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  templateUrl: './filter-dialog.component.html',
  styleUrl: './filter-dialog.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterDialogComponent implements OnInit {
  readonly dialog = input.required<Dialog<SessionFilter>>();
  readonly data = input.required<FilterDialogData>();

  private readonly service = inject(FilterDialogService);
  private readonly tracks = signal<Selections>(new Map());
  private readonly locations = signal<Selections>(new Map());
  private readonly ordered = computed(() =>
    [...this.data().allFilters].sort((a, b) => a.order - b.order),
  );

  private readonly expanded = signal<readonly number[]>([]);
  protected readonly ariaStates = {
    [FilterRadioState.Checked]: 'true',
    [FilterRadioState.Unchecked]: 'false',
    [FilterRadioState.Intermediate]: 'mixed',
  };
  protected readonly mode = signal(FilterMode.Additive);
  protected readonly tree = computed(() => this.service.buildTreeStructure(this.ordered()));
  protected readonly currentFilter = computed(() =>
    this.service.createFilterData(this.tracks(), this.locations(), this.mode()),
  );
  /** Each mode with the number of sessions that it would leave. */
  protected readonly modes = computed(() => {
    const { filters, locations } = this.currentFilter();
    const count = (mode: FilterMode) =>
      this.getNumberOfSessions(this.data().sessions, locations, filters, mode);
    return [
      {
        mode: FilterMode.Additive,
        label: 'AGENDA_FILTER_CONTAINING_BUTTON' as const,
        count: count(FilterMode.Additive),
      },
      {
        mode: FilterMode.Subtractive,
        label: 'AGENDA_FILTER_ONLY_BUTTON' as const,
        count: count(FilterMode.Subtractive),
      },
    ];
  });

  ngOnInit(): void {
    const { currentFilter, filterMode, allFilters, allLocations } = this.data();
    this.mode.set(filterMode);
    this.tracks.set(selectionsOf(allFilters, currentFilter.filters));
    this.locations.set(selectionsOf(allLocations, currentFilter.locations));
  }

  getNumberOfSessions(
    sessions: readonly Filtered[],
    locations: readonly number[],
    filters: readonly number[],
    filterMode: FilterMode,
  ): number {
    return filterSessions(sessions, { filters, locations, filterMode }).length;
  }

  changeFilterMode(mode: FilterMode): void {
    this.mode.set(mode);
  }

  toggleFilter(track: TrackRecord): void {
    change(this.tracks, (tracks) => this.service.toggleFilterResult(track, tracks, this.ordered()));
  }

  toggleLocation({ id }: Location): void {
    change(this.locations, (locations) => locations.set(id, !locations.get(id)));
  }

  isExpanded({ filter }: TrackNode): boolean {
    return this.expanded().includes(filter.id);
  }

  toggleChildren({ filter: { id } }: TrackNode): void {
    this.expanded.update((ids) =>
      ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id],
    );
  }

  getFilterState(track: TrackRecord): FilterRadioState {
    return this.service.getFilterState(track, this.ordered(), this.tracks());
  }

  getLocationState({ id }: Location): FilterRadioState {
    return this.locations().get(id) ? FilterRadioState.Checked : FilterRadioState.Unchecked;
  }

  hasChild({ children }: TrackNode): boolean {
    return children.length > 0;
  }

  cancel(): void {
    this.dialog().close();
  }

  save(): void {
    this.dialog().close(this.currentFilter());
  }
}

function selectionsOf(offered: readonly { id: number }[], chosen: readonly number[]): Selections {
  return new Map(offered.map(({ id }) => [id, chosen.includes(id)]));
}

/** On a map of its own: a signal tells only of new values. */
function change(selections: WritableSignal<Selections>, edit: (copy: Selections) => unknown): void {
  const copy = new Map(selections());
  edit(copy);
  selections.set(copy);
}

import { Injectable } from '@angular/core';
import type { FilterMode, SessionFilter } from '../session-filter';
import type { TrackRecord } from '../sessions.models';

type Track = Pick<TrackRecord, 'id' | 'parent_track'>;

/** Whether each offered track or location is chosen, by its id and in the order of the offer. */
export type Selections = Map<number, boolean>;

export interface TrackNode<T extends Track = TrackRecord> {
  filter: T;
  children: TrackNode<T>[];
}

export enum FilterRadioState {
  Checked,
  Unchecked,
  /** Some tracks below it are chosen. */
  Intermediate,
}

/** How choosing one track touches those above and below it. There are two levels. */
@Injectable({ providedIn: 'root' })
export class FilterDialogService {
  getParentFilters<T extends Track>(tracks: readonly T[]): T[] {
    return tracks.filter(({ parent_track }) => parent_track === null);
  }

  getChildFilters<T extends Track>(track: Track, tracks: readonly T[]): T[] {
    return tracks.filter(({ parent_track }) => parent_track === track.id);
  }

  getFilterFromId<T extends Track>(id: number | null, tracks: readonly T[]): T | undefined {
    return tracks.find((track) => track.id === id);
  }

  buildTreeStructure<T extends Track>(tracks: readonly T[]): TrackNode<T>[] {
    return this.getParentFilters(tracks).map((filter) => ({
      filter,
      children: this.getChildFilters(filter, tracks).map((child) => ({
        filter: child,
        children: [],
      })),
    }));
  }

  getFilterState(track: Track, tracks: readonly Track[], selections: Selections): FilterRadioState {
    if (selections.get(track.id)) return FilterRadioState.Checked;
    const isPartly =
      track.parent_track === null &&
      this.getChildFilters(track, tracks).some(({ id }) => selections.get(id));
    return isPartly ? FilterRadioState.Intermediate : FilterRadioState.Unchecked;
  }

  /** Turns a track over: a root takes its children along, the last chosen child its root. */
  toggleFilterResult(track: Track, selections: Selections, tracks: readonly Track[]): Selections {
    const isChosen = !selections.get(track.id);
    selections.set(track.id, isChosen);
    if (track.parent_track === null) {
      for (const { id } of this.getChildFilters(track, tracks)) selections.set(id, isChosen);
      return selections;
    }
    const parent = this.getFilterFromId(track.parent_track, tracks);
    if (parent) {
      const children = this.getChildFilters(parent, tracks);
      const isComplete = children.every(({ id }) => selections.get(id));
      selections.set(parent.id, isComplete);
    }
    return selections;
  }

  createFilterData(
    tracks: Selections,
    locations: Selections,
    filterMode: FilterMode,
  ): SessionFilter {
    return { filters: chosen(tracks), locations: chosen(locations), filterMode };
  }
}

function chosen(selections: Selections): number[] {
  return [...selections].filter(([, isChosen]) => isChosen).map(([id]) => id);
}

import type { SessionRecord } from './sessions.models';

/** How several chosen tracks and locations combine. The texts stand in addresses that people keep. */
export enum FilterMode {
  /** Sessions that have any of them. */
  Additive = 'additive',
  /** Sessions that have all of them. */
  Subtractive = 'subtractive',
}

/** Which sessions an attendee wants to see. */
export interface SessionFilter {
  /** Track ids. */
  filters: readonly number[];
  /** Location ids. */
  locations: readonly number[];
  filterMode: FilterMode;
}

type Placed = Pick<SessionRecord, 'tracks' | 'location'>;

export const filterByTrackFn = (session: Placed) => (track: number) =>
  session.tracks?.includes(track) ?? false;

export const filterByLocationFn = (session: Placed) => (location: number) =>
  session.location?.includes(location) ?? false;

/** The sessions that a filter keeps, in their order; an empty one keeps all. */
export function filterSessions<S extends Placed>(
  sessions: readonly S[],
  { filters, locations, filterMode }: SessionFilter,
): readonly S[] {
  if (filters.length === 0 && locations.length === 0) return sessions;
  return sessions.filter((session) => {
    const hasTrack = filterByTrackFn(session);
    const isAt = filterByLocationFn(session);
    return filterMode === FilterMode.Subtractive
      ? filters.every(hasTrack) && locations.every(isAt)
      : filters.some(hasTrack) || locations.some(isAt);
  });
}

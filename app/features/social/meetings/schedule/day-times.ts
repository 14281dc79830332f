import type { MeetingPlace, OpenWindow } from '../meetings.models';
import type { Slot } from '../time-slots.service';

/** When one place can be had on a day. */
export interface PlaceTimes {
  /** A venue's id, or the name of a place that is none. */
  location: number | string;
  times: Slot[];
  first_time?: Date;
  /** The meeting place's id. */
  id: number;
}

export interface DayTimes {
  places: readonly MeetingPlace[];
  /** When somebody who shall take part has another meeting. */
  occupied: readonly { start: string }[];
  /** When the meeting that shall be changed starts: it is among the occupied times, and does not stand in its own way. */
  own?: Date;
  now: number;
  isOnDay(time: Date): boolean;
  getSlots(windows: readonly OpenWindow[]): Slot[];
}

/** Only a meeting that starts with a slot takes it: organisers lay the windows so that slots are alike everywhere. */
export function timesOfDay({
  places,
  occupied,
  own,
  now,
  isOnDay,
  getSlots,
}: DayTimes): PlaceTimes[] {
  const taken = occupied.map(({ start }) => Date.parse(start));
  // Once only: somebody may have another meeting at the very time.
  if (own && taken.includes(+own)) taken.splice(taken.indexOf(+own), 1);
  return places.map(({ id, location, custom_location, available_times }) => {
    const times = getSlots(available_times.filter(({ start }) => isOnDay(start)));
    for (const slot of times) slot.available = +slot.start > now && !taken.includes(+slot.start);
    return { location: location || custom_location, times, first_time: times[0]?.start, id };
  });
}

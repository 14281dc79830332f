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
  now: number;
  isOnDay(time: Date): boolean;
  getSlots(windows: readonly OpenWindow[]): Slot[];
}

/** Only a meeting that starts with a slot takes it: organisers lay the windows so that slots are alike everywhere. */
export function timesOfDay({ places, occupied, now, isOnDay, getSlots }: DayTimes): PlaceTimes[] {
  const taken = new Set(occupied.map(({ start }) => Date.parse(start)));
  return places.map(({ id, location, custom_location, available_times }) => {
    const times = getSlots(available_times.filter(({ start }) => isOnDay(start)));
    for (const slot of times) slot.available = +slot.start > now && !taken.has(+slot.start);
    return { location: location || custom_location, times, first_time: times[0]?.start, id };
  });
}

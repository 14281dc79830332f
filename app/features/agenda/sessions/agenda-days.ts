import { dayOf, type Zone } from '@app/shared/dates/dates';
import type { Session } from './sessions.models';

type Timed = Pick<Session, 'start'>;

/**
 * The days on which sessions start, each as the instant at which it starts in the event's zone. The
 * selected day is among them even when its sessions are gone: nobody loses the tab they are on.
 */
export function daysOf(sessions: readonly Timed[], selected: number | undefined, zone: Zone) {
  const days = new Set([selected, ...sessions.map(({ start }) => dayOf(start, zone)?.start)]);
  days.delete(undefined);
  return [...(days as Set<number>)].sort((a, b) => a - b);
}

/** Tells whether a session starts on a day. It ends where the next one starts: not always after 24 h. */
export function startsOn(day: number | undefined, zone: Zone): (session: Timed) => boolean {
  const { start = NaN, end = NaN } = dayOf(day, zone) ?? {};
  return (session) => start <= +session.start && +session.start < end;
}

/** Whoever is still up reads the evening's programme. */
const NIGHT = 4 * 3_600_000;

/** Until when the selected day stays so: in the morning the attendee wants today's programme. */
export function endOfNight(now: number, zone: Zone): number {
  return (dayOf(now - NIGHT, zone)?.end ?? Infinity) + NIGHT;
}

/** The day to open an agenda on: today or the last day before it, else the first one to come. */
export function latestDay(days: readonly number[], now: number): number | undefined {
  return days.findLast((day) => day <= now) ?? days[0];
}

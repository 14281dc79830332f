import { TZDate } from '@date-fns/tz';
import type { DateTimeText } from '@app/data/record';

/** The times of a seeded event: it always takes place around today. */
export interface Times {
  /** A time of day in the event's zone; day 0 is today. "24:00" is the end of the day. */
  at(day: number, time: string): DateTimeText;
  /** Counted from the start of the demo; below 0: still to come. */
  ago(minutes: number): DateTimeText;
}

export function timesOf(now: Date, zone: string): Times {
  const today = new TZDate(now.getTime(), zone);
  return {
    at(day, time) {
      const [hours, minutes] = time.split(':').map(Number);
      const date = today.getDate() + day;
      return text(
        new TZDate(today.getFullYear(), today.getMonth(), date, hours, minutes, 0, 0, zone),
      );
    },
    ago: (minutes) => text(new Date(now.getTime() - minutes * 60_000)),
  };
}

const text = (date: Date) => new Date(date.getTime()).toISOString();

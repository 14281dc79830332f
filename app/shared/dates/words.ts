import { dateHabits } from './date-habits';
import { formatDate, isZone, languageTag, toTime, type Moment, type Zone } from './dates';

// Dates as a sentence would tell them.

/** "March 5, 2026" */
export function longDate(value: Moment, zone?: Zone): string {
  return formatDate(value, 'MMMM D, YYYY', zone);
}

/** "Thursday, March 5, 2026 at 9:05 AM"; an English reader gets the event's own English. */
export function longDateTime(value: Moment, zone?: Zone, locale?: string): string {
  if (dateHabits.language !== 'en') return formatDate(value, 'dddd, MMMM D, YYYY h:mm A', zone);
  const time = toTime(value);
  if (Number.isNaN(time)) return '';
  const english = locale && /^en(-[a-z]{2})?$/i.test(locale) ? locale : 'en';
  return new Intl.DateTimeFormat(english, {
    weekday: 'long',
    year: 'numeric',
    month: 'long',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
    timeZone: isZone(zone) ? zone : undefined,
  }).format(time);
}

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** Up to which distance a time is told in which unit. */
const units: [below: number, unit: Intl.RelativeTimeFormatUnit, length: number][] = [
  [45 * MINUTE, 'minute', MINUTE],
  [22 * HOUR, 'hour', HOUR],
  [26 * DAY, 'day', DAY],
  [320 * DAY, 'month', 30.4 * DAY],
  [Infinity, 'year', 365 * DAY],
];

/** "5 minutes ago", "in 2 days", "now" */
export function relativeTime(value: Moment): string {
  const distance = toTime(value) - Date.now();
  if (Number.isNaN(distance)) return '';
  const words = relativeWords(languageTag());
  const length = Math.abs(distance);
  if (length < 45 * SECOND) return words.now;
  const [, unit, one] = units.find(([below]) => length < below)!;
  const count = Math.max(1, Math.round(length / one));
  return words.format(distance < 0 ? -count : count, unit);
}

interface RelativeWords {
  now: string;
  format: Intl.RelativeTimeFormat['format'];
}

const known = new Map<string, RelativeWords>();

function relativeWords(language: string): RelativeWords {
  let words = known.get(language);
  if (!words) {
    const counted = new Intl.RelativeTimeFormat(language);
    words = {
      now: new Intl.RelativeTimeFormat(language, { numeric: 'auto' }).format(0, 'second'),
      format: (count, unit) => counted.format(count, unit),
    };
    known.set(language, words);
  }
  return words;
}

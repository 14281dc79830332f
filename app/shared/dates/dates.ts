import { TZDateMini } from '@date-fns/tz';
import { addDays, format, startOfDay } from 'date-fns';
import { constant } from '@app/kit';
import { dateHabits } from './date-habits';

// All dates and time zones of the page. Screens call these on each digest and for each row of a list, so
// a text is made once and then remembered.

declare module '@app/kit' {
  interface Services {
    APP_TIME_24: typeof APP_TIME_24;
    APP_TIME_12: typeof APP_TIME_12;
  }
}

/** How an event with a 24-hour clock, and one without, writes a time of day. */
export const APP_TIME_24 = constant('APP_TIME_24', 'HH:mm');
export const APP_TIME_12 = constant('APP_TIME_12', 'hh:mma');

/** A point in time. Nothing, and what is no time, is written as an empty text. */
export type Moment = Date | string | number | null | undefined;

/** A name of the time-zone database. Without one, or with an unknown one, the device's own zone counts. */
export type Zone = string | null | undefined;

/** What an event says about its times. */
export interface Clock {
  timezone?: Zone;
  twenty_four_hour_time: boolean;
}

/**
 * Writes a date by a pattern: D, DD and Do are the day, ddd and dddd its name, MM, MMM and MMMM the month,
 * YY and YYYY the year, H, HH, h, hh and mm the time, a and A the half of the day in small and in capital
 * letters. Outside English it says what is shown; the order and the words are the language's own.
 */
export function formatDate(value: Moment, pattern: string, zone?: Zone): string {
  const time = toTime(value);
  if (Number.isNaN(time)) return '';
  const { texts, write } = writerOf(pattern, zone);
  let text = texts.get(time);
  if (text === undefined) texts.set(time, (text = write(time)));
  return text;
}

/** A time of day as the event's clock shows it. */
export function formatTime(value: Moment, app: Clock | undefined): string {
  return formatDate(value, app?.twenty_four_hour_time ? APP_TIME_24 : APP_TIME_12, app?.timezone);
}

/** A calendar day of a time zone. It lasts 23 or 25 hours when the clocks change. */
export interface CalendarDay {
  /** "2026-03-05": how screens hand a day on. */
  readonly name: string;
  readonly start: number;
  /** Where the next day starts. */
  readonly end: number;
}

/** The day on which something happens: the very same object for all that happens on it. */
export function dayOf(value: Moment, zone?: Zone): CalendarDay | undefined {
  const time = toTime(value);
  if (Number.isNaN(time)) return undefined;
  const { days } = memoryOf(zone);
  let day = days.find(({ start, end }) => start <= time && time < end);
  if (!day) {
    const start = startOfDay(inZone(time, zone));
    const end = startOfDay(addDays(start, 1));
    day = { name: format(start, 'yyyy-MM-dd'), start: +start, end: +end };
    days.push(day);
  }
  return day;
}

/** The day of that name, or nothing when there is none such. */
export function dayNamed(name: string, zone?: Zone): CalendarDay | undefined {
  // Noon of the same date in UTC lies on that day or next to it.
  const day = dayOf(`${name}T12:00:00Z`, zone);
  if (!day || day.name === name) return day;
  const other = dayOf(day.name < name ? day.end : day.start - 1, zone);
  return other?.name === name ? other : undefined;
}

interface Writer {
  write: (time: number) => string;
  /** What it has written. */
  texts: Map<number, string>;
}

interface ZoneMemory {
  /** Nothing for the device's own zone. */
  name?: string;
  days: CalendarDay[];
  /** By pattern, as long as the habits last. */
  writers: Map<string, Writer>;
  habits?: typeof dateHabits;
}

const zones = new Map<Zone, ZoneMemory>();

function memoryOf(zone: Zone): ZoneMemory {
  let memory = zones.get(zone);
  if (!memory) {
    memory = { name: isZone(zone) ? zone : undefined, days: [], writers: new Map() };
    zones.set(zone, memory);
  }
  return memory;
}

export function isZone(zone: Zone): zone is string {
  try {
    return !!zone && !!new Intl.DateTimeFormat('en', { timeZone: zone });
  } catch {
    return false;
  }
}

function writerOf(pattern: string, zone: Zone): Writer {
  const memory = memoryOf(zone);
  const { language, has24Hours } = dateHabits;
  if (memory.habits?.language !== language || memory.habits.has24Hours !== has24Hours) {
    memory.habits = { ...dateHabits };
    memory.writers.clear();
  }
  let writer = memory.writers.get(pattern);
  if (!writer) {
    const write = language === 'en' ? inEnglish(pattern, zone) : inOwnWay(pattern, memory.name);
    memory.writers.set(pattern, (writer = { write, texts: new Map() }));
  }
  return writer;
}

function inEnglish(pattern: string, zone: Zone): Writer['write'] {
  const unicode = toUnicode(pattern);
  return (time) => format(inZone(time, zone), unicode);
}

function inOwnWay(pattern: string, timeZone?: string): Writer['write'] {
  const { format: write } = new Intl.DateTimeFormat(languageTag(), {
    ...partsOf(pattern),
    timeZone,
  });
  // "09:00 - 10:30" has no letter that says in which direction it runs.
  return dateHabits.language === 'ar' ? (time) => RIGHT_TO_LEFT + write(time) : write;
}

export function toTime(value: Moment): number {
  if (value == null || value === '') return NaN;
  return typeof value === 'string' ? Date.parse(value) : +value;
}

function inZone(time: number, zone: Zone): Date {
  const { name } = memoryOf(zone);
  return name ? new TZDateMini(time, name) : new Date(time);
}

const RIGHT_TO_LEFT = '\u200F';

/** The events' patterns have letters of their own for days, years and halves of the day. */
const letters: Record<string, string> = { a: 'aaa', A: 'a', Do: 'do', ddd: 'EEE', dddd: 'EEEE' };

function toUnicode(pattern: string): string {
  return pattern.replace(/Do|d+|D+|Y+|a|A/g, (part) => letters[part] ?? part.toLowerCase());
}

/** What the letters of a pattern ask of the browser. */
const parts: Record<string, Intl.DateTimeFormatOptions> = {
  D: { day: 'numeric' },
  ddd: { weekday: 'short' },
  dddd: { weekday: 'long' },
  MM: { month: 'numeric' },
  MMM: { month: 'short' },
  MMMM: { month: 'long' },
  Y: { year: 'numeric' },
  // "hour12: false" would write midnight as 24:00 in some languages.
  H: { hour: '2-digit', hourCycle: 'h23' },
  // Not each language counts to twelve.
  h: { hour: 'numeric' },
  m: { minute: '2-digit' },
  s: { second: '2-digit' },
};

function partsOf(pattern: string): Intl.DateTimeFormatOptions {
  const clocked = dateHabits.has24Hours ? pattern.replaceAll('h', 'H') : pattern;
  const found = clocked.match(/d+|M+|[DYHhms]/g) ?? [];
  return Object.assign({}, ...found.map((part) => parts[part]));
}

/** The page's language as the browser knows it. The Arabic texts have European digits. */
export function languageTag(): string {
  return dateHabits.language === 'ar' ? 'ar-u-nu-latn' : dateHabits.language;
}

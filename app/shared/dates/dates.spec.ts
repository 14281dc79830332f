import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { olderLayer } from '@app/testing/older-layer';
import { shell } from '@app/testing/shell';
import './app-time.component';
import { FromNowPipe, LongDateTimePipe } from './date.pipes';
import { dateHabits } from './date-habits';
import { dayNamed, dayOf, formatDate, formatTime } from './dates';
import { longDate, longDateTime, relativeTime } from './words';

const HOUR = 3_600_000;
const london = 'Europe/London';
const evening = '2026-03-05T21:05:00Z';

const speak = (habits: Partial<typeof dateHabits>) => Object.assign(dateHabits, habits);

afterEach(() => speak({ language: 'en', has24Hours: false }));

describe('dates', () => {
  it.each([
    ['DD MMM', '05 Mar'],
    ['D MMM', '5 Mar'],
    ['DD MMMM YY', '05 March 26'],
    ['dddd Do MMMM', 'Thursday 5th March'],
    ['dddd, MMMM Do YYYY', 'Thursday, March 5th 2026'],
    ['DD/MM/YY - hh:mm A', '05/03/26 - 09:05 PM'],
    ['h:mmA', '9:05PM'],
    ['hh:mma', '09:05pm'],
    ['HH:mm', '21:05'],
  ])('are written by the pattern "%s"', (pattern, text) => {
    expect(formatDate(evening, pattern, london)).toBe(text);
  });

  it('show the time by the clock and in the zone of the event, else of the device', () => {
    const tokyo = { timezone: 'Asia/Tokyo', twenty_four_hour_time: true };
    expect(formatTime(evening, tokyo)).toBe('06:05');
    expect(formatTime(evening, { ...tokyo, twenty_four_hour_time: false })).toBe('06:05am');
    const here = formatDate(new Date(evening), 'HH:mm');
    for (const timezone of ['', null, 'Nowhere/Land']) {
      expect(formatTime(evening, { timezone, twenty_four_hour_time: true })).toBe(here);
      expect(longDateTime(evening, timezone)).toBe(longDateTime(evening));
    }
  });

  it('are empty for what is no time', () => {
    for (const none of [undefined, null, '', 'soon', new Date(NaN)]) {
      expect([
        formatDate(none, 'HH:mm'),
        relativeTime(none),
        longDate(none),
        dayOf(none)?.name ?? '',
      ]).toEqual(['', '', '', '']);
    }
  });

  it.each([
    ['de', '5. März', 'Donnerstag, 5. März 2026', '5.3.2026, 21:05', 'vor 5 Minuten'],
    ['pl', '5 mar', 'czwartek, 5 marca 2026', '5.03.2026, 21:05', '5 minut temu'],
    ['ja', '3月5日', '2026年3月5日木曜日', '2026/3/5 21:05', '5 分前'],
    ['ko', '3월 5일', '2026년 3월 5일 목요일', '2026. 3. 5. ', '5분 전'],
    ['zh-hant', '3月5日', '2026年3月5日星期四', '2026/3/5 下午9:05', '5 分鐘前'],
    ['th', '5 มี.ค.', 'วันพฤหัสบดีที่ 5 มีนาคม 2569', '5/3/2569 21:05', '5 นาทีที่ผ่านมา'],
    ['ar', '5 مارس', 'الخميس، 5 مارس 2026', '5/3/2026، 9:05 م', 'قبل 5 دقائق'],
  ] as const)('have the order, words and clock of "%s"', (language, day, date, time, ago) => {
    expect(formatDate(evening, 'DD MMM', london)).toBe('05 Mar');
    speak({ language });
    // Without the narrow spaces and marks of direction, which are not the same in each browser.
    const write = (pattern: string) =>
      formatDate(evening, pattern, london).replaceAll('\u200F', '').replace(/\s/g, ' ');
    expect([write('DD MMM'), write('dddd, MMMM Do YYYY')]).toEqual([day, date]);
    expect(write('DD/MM/YY hh:mma')).toContain(time);
    expect(relativeTime(Date.now() - 5 * 60_000)).toBe(ago);
  });

  it('outside English keep to a 24-hour clock of the event on show, whatever the pattern', () => {
    const midnight = '2026-03-05T00:05:00Z';
    speak({ has24Hours: true });
    expect(formatDate(midnight, 'h:mmA', london)).toBe('12:05AM');
    for (const [language, time] of [
      ['de', '00:05'],
      ['ko', '00:05'],
      // A range of such times runs from right to left.
      ['ar', '\u200F00:05'],
    ] as const) {
      speak({ language });
      expect(formatDate(midnight, 'h:mmA', london)).toBe(time);
      expect(longDateTime(midnight, london)).toContain('00:05');
    }
  });

  it.each([
    [-5, '5 minutes ago'],
    [10, 'in 10 minutes'],
    [0.5, 'now'],
    [-50, '1 hour ago'],
    [-60 * 23, '1 day ago'],
    [60 * 24 * 60, 'in 2 months'],
    [-60 * 24 * 700, '2 years ago'],
  ])('tell %s minutes from now as "%s"', (minutes, text) => {
    vi.useFakeTimers({ now: new Date(evening) });
    expect(relativeTime(Date.now() + minutes * 60_000)).toBe(text);
    vi.useRealTimers();
  });
});

describe('calendar days', () => {
  it.each([
    ['Europe/London', '2026-03-29', '2026-03-29T00:00:00Z', 23],
    ['Europe/London', '2026-10-25', '2026-10-24T23:00:00Z', 25],
    ['Asia/Beirut', '2026-03-29', '2026-03-28T22:00:00Z', 23],
    ['Pacific/Kiritimati', '2026-03-05', '2026-03-04T10:00:00Z', 24],
    ['Pacific/Pago_Pago', '2026-03-05', '2026-03-05T11:00:00Z', 24],
  ])('of %s: %s starts at %s and lasts %s hours', (zone, name, start, hours) => {
    const day = dayNamed(name, zone)!;
    expect(day).toEqual({ name, start: Date.parse(start), end: Date.parse(start) + hours * HOUR });
    expect(dayOf(day.start, zone)).toBe(day);
    expect(dayOf(day.end - 1, zone)).toBe(day);
    expect(dayOf(day.end, zone)).not.toBe(day);
  });

  it('have a name of their own form', () => {
    expect([dayNamed('2026-02-30'), dayNamed('tomorrow')]).toEqual([undefined, undefined]);
  });
});

@Component({
  template: `{{ evening | longDateTime }}`,
  imports: [LongDateTimePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class NewerScreen {
  protected readonly evening = evening;
}

describe('the pipes', () => {
  const app = { locale: 'en', timezone: london };
  const write = (place: object) => new LongDateTimePipe().transform(evening, place);

  it('announce what lies ahead and tell how long ago the rest was', () => {
    const fromNow = new FromNowPipe();
    const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000 + 500);
    expect(fromNow.transform(inMinutes(5))).toBe('Starting in 5 minutes');
    expect(fromNow.transform(inMinutes(-5))).toBe('5 minutes ago');
    speak({ language: 'de' });
    expect(fromNow.transform(inMinutes(5))).toBe('in 5 Minuten');
  });

  it('write a date in the language of the attendee, and English as the event does', () => {
    expect(write(app)).toBe('Thursday, March 5, 2026 at 9:05 PM');
    expect(write({ ...app, locale: 'en-GB' })).toBe('Thursday, 5 March 2026 at 21:05');
    for (const locale of ['de', 'not a language', undefined]) {
      expect(write({ ...app, locale })).toBe(write(app));
    }
    speak({ language: 'de' });
    expect(write({ ...app, timezone: 'America/New_York' })).toBe(
      'Donnerstag, 5. März 2026 um 16:05',
    );
  });

  it('follow the language on a screen that is open', () => {
    const screen = TestBed.createComponent(NewerScreen);
    for (const [language, month] of [
      ['en', 'March'],
      ['de', 'März'],
    ] as const) {
      speak({ language });
      screen.detectChanges();
      expect(screen.nativeElement.textContent).toContain(month);
    }
  });
});

it('writes a time by the clock of the event', () => {
  const event = { timezone: london, twenty_four_hour_time: false };
  shell({ getApp: () => event });
  const { check, render } = olderLayer();
  const { host, scope } = render('<tx-app><tx-app-time ng-model="time"></tx-app-time></tx-app>', {
    time: new Date(evening),
  });
  expect(host.textContent).toBe('09:05pm');
  event.twenty_four_hour_time = true;
  check();
  expect(host.textContent).toBe('21:05');
  Object.assign(scope, { time: null });
  check();
  expect(host.textContent).toBe('');
});

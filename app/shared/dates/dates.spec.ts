import { FromNowPipe, LongDateTimePipe } from './date.pipes';
import { setDateLanguage } from './date-language';
import { dayNamed, dayOf, formatDate, formatTime } from './dates';
import { longDate, longDateTime, relativeTime } from './words';

const HOUR = 3_600_000;
const london = 'Europe/London';
const evening = '2026-03-05T21:05:00Z';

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

  it('take the words of the language in use', async () => {
    expect(formatDate(evening, 'DD MMMM', london)).toBe('05 March');
    await setDateLanguage('fr');
    expect(formatDate(evening, 'DD MMMM', london)).toBe('05 mars');
    expect(longDate(evening, london)).toBe('5 mars 2026');
    expect(longDate(evening, london, 'not a language')).toBe('5 mars 2026');
    await setDateLanguage('en');
    expect(formatDate(evening, 'DD MMMM', london)).toBe('05 March');
    expect(longDate(evening, london)).toBe('March 5, 2026');
  });

  it.each([
    ['ja', '3月5日', '2026年3月5日', '5 分前'],
    ['ko', '3월 5일', '2026년 3월 5일', '5분 전'],
    ['zh-hans', '3月5日', '2026年3月5日', '5分钟前'],
    ['zh-hant', '3月5日', '2026年3月5日', '5 分鐘前'],
    ['pl', '05 mar', '05 marca 26', '5 minut temu'],
  ] as const)('are told in the order of "%s"', async (code, day, date, ago) => {
    await setDateLanguage(code);
    onTestFinished(() => setDateLanguage('en'));
    expect(formatDate(evening, 'DD MMM', london)).toBe(day);
    expect(formatDate(evening, 'DD MMMM YY', london)).toBe(date);
    expect(relativeTime(Date.now() - 5 * 60_000)).toBe(ago);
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

describe('the pipes', () => {
  const app = { locale: 'en', timezone: london };

  it('announce what lies ahead and tell how long ago the rest was', () => {
    const fromNow = new FromNowPipe();
    const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000 + 500);
    expect(fromNow.transform(inMinutes(5), app)).toBe('Starting in 5 minutes');
    expect(fromNow.transform(inMinutes(-5), app)).toBe('5 minutes ago');
  });

  it('write a date in the language and the zone of the event', () => {
    const write = (place: object) => new LongDateTimePipe().transform(evening, place);
    expect(write(app)).toBe('Thursday, March 5, 2026 at 9:05 PM');
    expect(write({ locale: 'de', timezone: 'America/New_York' })).toBe(
      'Donnerstag, 5. März 2026 um 16:05',
    );
  });
});

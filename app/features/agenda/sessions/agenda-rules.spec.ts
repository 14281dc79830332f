import { session } from '@demo/records';
import { daysOf, latestDay, startsOn } from './agenda-days';
import { filterSessions, FilterMode } from './session-filter';
import { searchMatcher } from './session-search';

const at = (start: string) => ({ start: new Date(start) });
const time = Date.parse;

describe('the days of an agenda', () => {
  it('are those of the event, wherever the device is', () => {
    const sessions = [at('2027-03-04T23:30Z'), at('2027-03-05T09:00Z'), at('2027-03-04T08:00Z')];
    expect(daysOf(sessions, undefined, 'Europe/London')).toEqual([
      time('2027-03-04T00:00Z'),
      time('2027-03-05T00:00Z'),
    ]);
    expect(daysOf(sessions, undefined, 'Asia/Tokyo')).toEqual([
      time('2027-03-03T15:00Z'),
      time('2027-03-04T15:00Z'),
    ]);
  });

  it('keep the selected day without sessions, and drop sessions without a start', () => {
    const selected = time('2027-03-06T00:00Z');
    expect(daysOf([at('')], selected, 'Europe/London')).toEqual([selected]);
    expect(daysOf([], undefined, 'Europe/London')).toEqual([]);
  });

  it.each([
    ['of 25 hours', '2027-10-31T00:00+01:00', '2027-10-31T23:30Z', '2027-11-01T00:00Z'],
    ['of 23 hours', '2027-03-28T00:00Z', '2027-03-28T23:30+01:00', '2027-03-29T00:00+01:00'],
  ])('end where the next one starts, also one %s', (_name, day, last, next) => {
    const isOnDay = startsOn(time(day), 'Europe/London');
    expect([day, last, next].map((start) => isOnDay(at(start)))).toEqual([true, true, false]);
    expect(startsOn(undefined, 'Europe/London')(at(day))).toBe(false);
  });

  it('open on today, after the last on the last, before the first on the first', () => {
    expect([5, 10, 25, 99].map((now) => latestDay([10, 20, 30], now))).toEqual([10, 10, 20, 30]);
    expect(latestDay([], 5)).toBeUndefined();
  });
});

describe('a filter', () => {
  const sessions = [
    session({ id: 1, tracks: [1, 2], location: [9] }),
    session({ id: 2, tracks: [1], location: [8, 9] }),
    session({ id: 3, tracks: [3], location: undefined }),
    session({ id: 4, tracks: undefined, location: [8] }),
  ];
  const { Additive, Subtractive } = FilterMode;

  it.each([
    [Additive, [], [], [1, 2, 3, 4]],
    [Subtractive, [], [], [1, 2, 3, 4]],
    [Additive, [2, 3], [], [1, 3]],
    [Additive, [2], [8], [1, 2, 4]],
    [Subtractive, [1, 2], [], [1]],
    [Subtractive, [1], [9], [1, 2]],
    [Subtractive, [], [8, 9], [2]],
  ])('of mode %s with tracks %j and places %j keeps %j', (filterMode, filters, locations, ids) => {
    const kept = filterSessions(sessions, { filterMode, filters, locations });
    expect(kept.map(({ id }) => id)).toEqual(ids);
  });
});

describe('the search', () => {
  const talk = session({
    title: 'The <b>Keynote</b>',
    description: '<p class="wide">On trams</p>',
  });

  it.each([
    ['', true],
    ['keynote', true],
    ['TRAMS', true],
    ['wide', false],
    ['bus', false],
  ])('for "%s" finds a session: %s', (text, isFound) => {
    expect(searchMatcher(text)(talk)).toBe(isFound);
  });

  it('bears sessions without a text', () => {
    expect(searchMatcher('x')(session({ title: undefined, description: undefined }))).toBe(false);
  });
});

import { inject } from '@app/kit';
import { VenueMap } from '@app/features/agenda/maps/maps.models';
import { dateHabits } from '@app/shared/dates/date-habits';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import { loadTable } from '@app/shared/languages/languages';
import { speak } from '@app/shared/languages/translation';
import '@app/shared/nodes/nodes';
import { eventLayer } from '@app/testing/event-layer';
import { map, person, session, track } from '@demo/records';
import { AgendaFilter, Session, type SessionRecord } from '../sessions.models';
import '../sessions.routes';
import './session-cards.component';
import { sessionDateRange } from './session-date-range';

const app = { timezone: 'Asia/Tokyo', twenty_four_hour_time: true };

describe('the session cards', () => {
  const go = vi.fn();
  const post = vi.fn();
  let held: ReturnType<typeof person> | undefined;
  let layer: ReturnType<typeof eventLayer>;
  let host: HTMLElement;
  let texts: (selector: string) => string[];
  let values: Record<string, unknown>;

  beforeEach(() => {
    vi.useFakeTimers({ now: Date.parse('2027-05-05T09:30Z') });
    for (const fake of [go, post]) fake.mockReset();
    held = person({ id: 5, personal_agenda: [11] });
    layer = eventLayer({
      fakes: {
        $http: { post } as never,
      },
      frame: { getApp: () => app },
      go,
      me: () => held,
    });
  });
  afterEach(() => void vi.useRealTimers());

  /** Shows sessions of the cache, as screens do. */
  function show(sessions: Partial<SessionRecord>[], given: Record<string, unknown> = {}): void {
    const { cache } = layer.run(() => inject(Session));
    cache.push(sessions.map(session));
    const screen = layer.render(
      `<tx-app><tx-agenda-list-beta sessions="sessions" capacities="capacities"
        show-day-date="withDay" show-my-schedule="mine"></tx-agenda-list-beta></tx-app>`,
      { sessions: cache.query(), ...given },
    );
    ({ host, texts } = screen);
    values = screen.scope as never;
  }
  const click = (selector: string) => host.querySelector<HTMLElement>(selector)!.click();

  it('come by their start, then by title as people count', () => {
    const start = '2027-05-05T09:00:00Z';
    show([
      { id: 1, title: 'Talk 10', start },
      { id: 2, title: 'talk 2', start },
      { id: 3, title: 'Zoo', start: '2027-05-05T08:30:00Z' },
    ]);
    expect(texts('h3')).toEqual(['Zoo', 'talk 2', 'Talk 10']);
  });

  it('tell day, time, places and tracks, also those that arrive later', () => {
    show([{ id: 1, start: '2027-05-04T23:00:00Z', tracks: [3, 2, 99], location: [30, 99] }], {
      withDay: true,
    });
    expect(texts('.content')).toEqual(['Opening5 May08:00 - 19:00']);
    layer.run(() => inject(VenueMap)).cache.push(map());
    layer
      .run(() => inject(AgendaFilter))
      .cache.push([track({ id: 2, name: 'Art', order: 2 }), track({ id: 3, name: 'Law' })]);
    layer.check();
    expect(texts('.locations, .vd-chip')).toEqual(['Hall A', 'Law', 'Art']);
    expect(texts('.now')).toEqual(['On now']);
    expect(texts('.star')).toEqual([]);
  });

  it('take the language of the page, also when it comes after them', async () => {
    const day = () => texts('.time bdi')[0];
    show([{ id: 1, start: '2027-05-04T23:00:00Z' }], { withDay: true });
    expect(day()).toBe('5 May');
    for (const [language, text] of [
      ['de', '5. Mai'],
      ['en', '5 May'],
    ] as const) {
      dateHabits.language = language;
      document.documentElement.lang = language;
      layer.check();
      expect(day()).toBe(text);
    }
  });

  it.each([
    [200, 0, 'no-spaces', 'Fully Booked'],
    [200, -2, 'no-spaces', 'Fully Booked'],
    [200, 1, 'one-space', '1 slot left'],
    [200, 15, 'limited-spaces', '15 slots left'],
    [100, 11, 'many-spaces', '11 slots left'],
    [2000, 200, 'limited-spaces', '200 slots left'],
    [null, 5, undefined, undefined],
    [200, undefined, undefined, undefined],
  ])('of %s places with %s free are marked as %s', (capacity, remaining_places, name, text) => {
    show([{ id: 1, capacity }], { capacities: [{ id: 1, remaining_places }] });
    expect(texts('.places')).toEqual(text ? [text] : []);
    if (name) expect(host.querySelector('.places')!.className).toContain(name);
  });

  it('tell no more than the number of places left in other languages', async () => {
    await loadTable('de');
    speak('de');
    onTestFinished(() => speak('en'));
    show([{ id: 1, capacity: 200 }], { capacities: [{ id: 1, remaining_places: 15 }] });
    expect(texts('.places')).toEqual(['15']);
  });

  it('follow a session with one tap, and tell the places that are left then', async () => {
    let answer!: (answer: object) => void;
    post.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    show([{ id: 12, capacity: 50 }], { capacities: [{ id: 12, remaining_places: 15 }] });
    const star = host.querySelector('.star')!;
    expect(star.getAttribute('aria-pressed')).toBe('false');
    click('.star tx-icon');
    layer.check();
    expect(star.getAttribute('aria-busy')).toBe('true');
    answer({ data: { id: 12, remaining_places: 14 } });
    await vi.advanceTimersByTimeAsync(0);
    layer.check();
    expect(star.getAttribute('aria-pressed')).toBe('true');
    expect(star.hasAttribute('aria-busy')).toBe(false);
    // The list that was asked for before the tap comes late.
    values['capacities'] = [{ id: 12, remaining_places: 15 }];
    layer.check();
    expect(texts('.places')).toEqual(['14 slots left']);
    values['capacities'] = [{ id: 12, remaining_places: 9 }];
    layer.check();
    expect(texts('.places')).toEqual(['9 slots left']);
    // Another screen has no such list, and the session may have been read again.
    show([{ id: 12, capacity: 50 }]);
    expect(texts('.places')).toEqual(['9 slots left']);
    expect(go).not.toHaveBeenCalled();
  });

  it('ask a visitor to sign in, and show no schedule of theirs', () => {
    held = undefined;
    const menu = vi.spyOn(
      layer.run(() => inject(SidebarRightService)),
      'open',
    );
    show([{ id: 11 }], { capacities: [] });
    click('.star');
    expect(menu).toHaveBeenCalled();
    expect(post).not.toHaveBeenCalled();
    values['mine'] = true;
    layer.check();
    expect(texts('h3')).toEqual([]);
  });

  it('open their session; their titles are text, never markup', () => {
    show([{ id: 11, title: '<img src=x>' }]);
    expect(texts('h3')).toEqual(['<img src=x>']);
    click('.time');
    expect(go).toHaveBeenCalledWith('app.session', { sessionId: 11 });
  });

  it('wear the organisers’ colours, with a text that can be read', () => {
    show([
      { id: 1, list_row_bk_colour: '#101010', list_row_text_colour: '#eeeeee' },
      { id: 2, list_row_bk_colour: '#101010' },
      { id: 3, list_row_bk_colour: '#ffff00', list_row_text_colour: '#ffffff' },
      { id: 4, list_row_bk_colour: 'transparent', list_row_text_colour: '#ffffff' },
      { id: 5, list_row_text_colour: '#000000' },
    ]);
    const colors = () => [...host.querySelectorAll('li')].map(({ style }) => style.color);
    const [black, white] = ['rgb(0, 0, 0)', 'rgb(255, 255, 255)'];
    expect(colors()).toEqual(['rgb(238, 238, 238)', white, black, black, black]);
    const { style } = document.documentElement;
    style.setProperty('--tx-surface', '#222');
    layer.check();
    expect(colors().slice(3), 'in a dark event').toEqual([white, white]);
    style.removeProperty('--tx-surface');
  });
});

it.each([
  [{}, '18:00 - 19:30'],
  [{ hide_end_time: true }, '18:00'],
  [{ hide_start_time: true }, '19:30'],
  [{ hide_start_time: true, hide_end_time: true }, ''],
])('a time range with %j reads "%s"', (hidden, text) => {
  const [start, end] = ['2027-05-05T09:00Z', '2027-05-05T10:30Z'].map((time) => new Date(time));
  const given = { hide_start_time: false, hide_end_time: false, ...hidden, start, end };
  expect(sessionDateRange(given as never, 'Asia/Tokyo', 'HH:mm')).toBe(text);
});

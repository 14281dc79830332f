import { app, module, portalApp } from '@demo/records';
import { App } from '@app/data/app/app.models';
import { inject } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import './portal-list/portal-list.component';
import { $txPortalApps } from './portal.models';

describe("a portal's list", () => {
  const now = Date.parse('2027-05-05T12:00:00Z');
  const goToPortalApp = vi.fn();

  /** The events, and from when to when they last, in days from now. */
  const times = {
    past: [-3, -2],
    ending: [-1, 0],
    live: [-1, 1],
    starting: [0, 1],
    coming: [2, 3],
  };
  const events = Object.entries(times).map(([url_name, days]) => {
    const [start, end] = days.map((day) => new Date(now + day * 86_400_000).toISOString());
    return app({ url_name, name: `The ${url_name} one`, start, end });
  });

  function open(answers: Record<string, unknown> = {}) {
    const layer = eventLayer({
      answers,
      fakes: { portalService: { goToPortalApp } },
      frame: { getApp: () => ({ url_name: 'portal', name: 'Portal' }) },
    });
    const [Event, Entry] = layer.run(() => [inject(App), inject($txPortalApps)] as const);
    Event.cache.push(events);
    Entry.cache.push(
      ['unknown', ...Object.keys(times)].map((related_app, id) =>
        portalApp({ id, related_app, order: -id, featured: related_app === 'past' }),
      ),
    );
    Entry.cache.push(portalApp({ id: 99, module: 31, related_app: 'live' }));
    const { host } = layer.render(
      '<tx-app><tx-module record="module"><tx-portal-list></tx-portal-list></tx-module></tx-app>',
      { module: module({ id: 30 }) },
    );
    const tiles = () => [
      ...host.querySelectorAll<HTMLElement>('tx-portal-list-item-featured, tx-portal-list-item'),
    ];
    const names = () =>
      tiles().map((tile) => tile.querySelector('strong')!.textContent!.split(' ')[1] ?? '');
    const choose = (text: string) => {
      const filters = [...host.querySelectorAll<HTMLElement>('.panel button')];
      filters.find(({ textContent }) => textContent!.trim() === text)!.click();
      layer.check();
    };
    return { ...layer, host, tiles, names, choose, Event };
  }

  beforeEach(() => vi.useFakeTimers({ now, toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  it.each([
    ['All Events', ['past', 'coming', 'starting', 'live', 'ending', '']],
    ['Upcoming Events', ['coming', 'starting']],
    ['Live Events', ['starting', 'live', 'ending']],
    ['Past Events', ['past', 'ending']],
    ['Feature Events', ['past']],
  ])('shows for "%s": %j', (filter, expected) => {
    const { choose, names } = open();
    choose(filter);
    expect(names()).toEqual(expected);
  });

  it('says when the names of some events were lost, and asks again for those', async () => {
    const known = Object.fromEntries(events.map((event) => [`apps/${event.url_name}/`, event]));
    const { host, names, sent, settle } = open(known);
    await settle();
    known['apps/unknown/'] = app({ url_name: 'unknown', name: 'The new one' });
    sent.length = 0;
    host.querySelector<HTMLElement>('tx-module-failed button')!.click();
    await settle();
    expect(names()).toContain('new');
    expect(host.querySelector('tx-module-failed')).toBeNull();
    expect(sent).toEqual(['apps/unknown/']);
  });

  it.each([
    ['that is gone has no tile', 404, 5],
    ['for others only keeps its tile', 403, 6],
  ])('an event %s, and no failure is told', async (_name, status, count) => {
    const known = Object.fromEntries(events.map((event) => [`apps/${event.url_name}/`, event]));
    const { host, settle, tiles } = open({ ...known, 'apps/unknown/': status });
    await settle();
    expect(tiles()).toHaveLength(count);
    expect(host.querySelector('tx-module-failed')).toBeNull();
  });

  it('dates a tile once its event is known, and leads into it', () => {
    const { tiles, Event, check } = open();
    const last = tiles().at(-1)!;
    expect(last.textContent!.trim()).toBe('');
    Event.cache.push(app({ url_name: 'unknown', name: 'New', timezone: 'UTC' }));
    check();
    expect(last.textContent!.replace(/\s+/g, ' ').trim()).toBe('New May 4, 2027 - May 6, 2027');
    last.querySelector('button')!.click();
    const entry = expect.objectContaining({ related_app: 'unknown' });
    expect(goToPortalApp).toHaveBeenCalledWith(entry, 'portal', 'Portal');
  });
});

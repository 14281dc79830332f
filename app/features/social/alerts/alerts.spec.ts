import { inject } from '@app/kit';
import '@app/data/storage/storage.service';
import type { App } from '@app/data/app/app.models';
import type { PersonRecord } from '@app/data/people/people.models';
import '@app/features/account/login/if-authed.directives';
import { ProfileService } from '@app/features/account/profile';
import '@app/shared/dialogs/dialog.service';
import '@app/shell/errors/failures.service';
import { eventLayer } from '@app/testing/event-layer';
import { alert, app, person } from '@demo/records';
import './alert-state.service';
import { Alert, type AlertRecord } from './alerts.models';
import './screens';

const NOW = Date.parse('2027-05-05T12:00:00Z');
const at = (seconds: number) => new Date(NOW + seconds * 1000).toISOString();
const due = (given: Partial<AlertRecord>) => alert({ start: at(-60), ...given });

function page({
  me,
  alerts = [],
  answers = {},
}: {
  me?: Partial<PersonRecord>;
  alerts?: AlertRecord[];
  answers?: Record<string, unknown>;
} = {}) {
  let held = me && person({ id: 5, ...me });
  let isOpen = true;
  const current = { name: 'app.modules' };
  const toasts: unknown[] = [];
  // The profile comes later than the login.
  const token = {
    getPerson: () => held as never,
    getUsername: () => held?.user as string | undefined,
    isAuthenticated: () => !!me,
    setPerson: () => undefined as never,
  };
  const profile = Object.assign(Object.create(ProfileService.prototype), {
    older: { get: () => token },
  });
  const layer = eventLayer({
    answers: { 'apps/demo/alerts/': alerts, ...answers },
    fakes: {
      $$angularInjector: { get: () => profile },
      $state: { current, go: (name: string) => (current.name = name) } as never,
      $transitions: { onStart: () => () => undefined } as never,
      $txAuthAccess: { isLoginRequired: () => !isOpen, isPasscodeRequired: () => false },
      $txAuthToken: token,
      $txToast: { error: async (text: unknown) => void toasts.push(text) },
    },
  });
  const state = layer.get('$txAlertService');
  const { cache } = layer.run(() => inject(Alert));
  const { dialog } = state as unknown as { dialog: { show(alerts: AlertRecord[]): unknown } };
  const popups: number[][] = [];
  const show = vi.spyOn(dialog, 'show');
  let unread: number | undefined;
  state.getBadge().subscribe((count) => (unread = count));
  /** Lets time go by, as a page sees it. */
  const pass = async (milliseconds: number) => {
    layer.check();
    await vi.advanceTimersByTimeAsync(milliseconds);
    layer.check();
  };
  cache.push(alerts);
  return {
    ...layer,
    cache,
    current,
    pass,
    popups,
    state,
    toasts,
    unread: () => unread,
    close: () => (isOpen = false),
    signedIn: (next?: Partial<PersonRecord>) => (held = next && person({ id: 5, ...next })),
    get me() {
      return held!;
    },
    /** Notes what would pop up. */
    listen(name = 'demo') {
      show.mockImplementation((alerts) => {
        popups.push(alerts.map(({ id }) => id));
        return Promise.resolve();
      });
      return state.setAlertObservable(app({ url_name: name }) as unknown as App);
    },
  };
}

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers({
    now: NOW,
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'],
  });
});
afterEach(() => {
  vi.useRealTimers();
  document.body.replaceChildren();
});

describe('alerts', () => {
  const alerts = [
    due({ id: 1 }),
    due({ id: 2, start: at(10) }),
    due({ id: 3, groups: ['pg-1', 'pg-2'] }),
    due({ id: 4, groups: [{ id: 'pg-2' }] }),
    due({ id: 5, groups: [{ id: 12, uuid: 'pg-1' }] }),
    due({ id: 6, groups: ['pg-3'] }),
    due({ id: 7, alert_type: 'list' }),
    due({ id: 8 }),
    due({ id: 9 }),
  ];

  it.each([
    ['a visitor', undefined, { popup: [1, 8], unread: 3, mine: [1, 7, 8, 9], archived: [] }],
    [
      'somebody without groups',
      { peoplegroups: undefined, read_alerts: [1], archived_alerts: [8] },
      { popup: [8], unread: 1, mine: [1, 7, 9], archived: [8] },
    ],
    [
      'a member of two groups',
      { peoplegroups: ['pg-1', 'pg-2'], read_alerts: [1, 9], archived_alerts: [4, 6] },
      { popup: [3, 4, 5, 8], unread: 4, mine: [1, 3, 5, 7, 8, 9], archived: [4, 6] },
    ],
  ])('are judged for %s', async (_who, me, expected) => {
    localStorage.setItem('alert:read', '[9]');
    const { listen, pass, popups, state, unread } = page({ alerts, me });
    listen();
    await pass(600);
    const ids = (list: readonly { id: number }[]) => list.map(({ id }) => id);
    expect({
      popup: popups.flat(),
      unread: unread(),
      mine: ids(state.getUnarchived('demo')),
      archived: ids(state.getArchived('demo')),
    }).toEqual(expected);
  });

  it('are unread where the device keeps something else than a list', async () => {
    localStorage.setItem('alert:read', '{"1":true}');
    const { cache, listen, pass, state, unread } = page({ alerts: [due({ id: 1 })] });
    listen();
    await pass(600);
    expect(unread()).toBe(1);
    state.setAlertRead(cache.query()[0]!);
    expect(localStorage.getItem('alert:read')).toBe('[1]');
  });

  it('pop up and count when they are due, with nothing else happening', async () => {
    const { listen, pass, popups, unread } = page({ alerts: [due({ id: 1, start: at(30) })] });
    listen();
    await pass(29_900);
    expect([popups, unread()]).toEqual([[], 0]);
    await pass(200);
    await pass(600);
    expect([popups, unread()]).toEqual([[[1]], 1]);
  });

  it('pop up after a moment without changes, with all that is unread, latest first', async () => {
    const { cache, listen, pass, popups } = page({ alerts: [due({ id: 1, start: at(-90) })] });
    listen();
    await pass(400);
    cache.push(due({ id: 2 }));
    await pass(400);
    expect(popups).toEqual([]);
    await pass(200);
    expect(popups).toEqual([[2, 1]]);
  });

  it('wait for the profile, which knows what was read elsewhere', async () => {
    const { listen, pass, popups, signedIn } = page({
      alerts: [due({ id: 1 }), due({ id: 2 })],
      me: {},
    });
    signedIn(undefined);
    listen();
    await pass(5000);
    expect(popups).toEqual([]);
    signedIn({ read_alerts: [1] });
    await pass(600);
    expect(popups).toEqual([[2]]);
    // The same profile once more is no reason to show them again.
    signedIn({ read_alerts: [1] });
    await pass(600);
    expect(popups).toEqual([[2]]);
  });

  it('show over their own event only, where it is open, and not over their list', async () => {
    const { cache, close, current, listen, pass, popups } = page();
    listen('other');
    listen('demo');
    cache.push([due({ id: 1 }), due({ id: 2, app: 'other' })]);
    await pass(600);
    expect(popups).toEqual([[1]]);
    current.name = 'app.user.alerts';
    cache.push(due({ id: 3 }));
    await pass(600);
    current.name = 'app';
    close();
    cache.push(due({ id: 4 }));
    await pass(600);
    expect(popups).toHaveLength(1);
  });

  it('are marked as read here at once, and on the server once', async () => {
    const answers = { 'apps/demo/alerts/1/read/': {} };
    const { cache, me, pass, sent, state, unread } = page({
      alerts: [due({ id: 1 }), due({ id: 2 })],
      answers,
      me: { read_alerts: [] },
    });
    for (const one of [...cache.query(), ...cache.query()]) state.setAlertRead(one);
    await pass(10);
    expect([unread(), localStorage.getItem('alert:read'), me.read_alerts]).toEqual([
      0,
      '[1,2]',
      [1],
    ]);
    expect(sent).toEqual(['POST apps/demo/alerts/1/read/', 'POST apps/demo/alerts/2/read/']);
    // The second was refused: the next look at it tries again.
    for (const one of cache.query()) state.setAlertRead(one);
    await pass(10);
    expect(sent).toHaveLength(3);
  });
});

describe('the popup of alerts', () => {
  const popup = () => document.querySelector<HTMLElement>('dialog[open] tx-alert-popup');

  async function open() {
    const layer = page({
      alerts: [
        due({ id: 1, description: 'Room <Alpha>\nis open {{ 1 + 1 }}' }),
        due({ id: 2, description_rich: '<p>Main <a href="#hall">hall</a> {{ 1 + 1 }}</p>' }),
      ],
    });
    vi.restoreAllMocks();
    layer.state.setAlertObservable(app() as unknown as App);
    await layer.pass(600);
    vi.useRealTimers();
    await vi.waitFor(() => expect(popup()).not.toBeNull());
    const press = (text: string) =>
      [...popup()!.querySelectorAll('button')]
        .find((one) => one.textContent!.trim() === text)!
        .click();
    return { ...layer, press, read: () => localStorage.getItem('alert:read') };
  }

  it('shows plain texts as typed and rich ones without running anything', async () => {
    await open();
    expect(popup()!.querySelector('tx-alert-text > p')!.textContent).toBe(
      'Room <Alpha>\nis open {{ 1 + 1 }}',
    );
    expect(popup()!.querySelector('.tx-rich-text')!.innerHTML).toBe(
      '<p>Main <a href="#user-content-hall">hall</a> {{ 1 + 1 }}</p>',
    );
  });

  it.each([
    ['Close', '[1,2]', 'app.modules'],
    ['Go To Alerts', '[1,2]', 'app.user.alerts'],
    ['', null, 'app.modules'],
  ])('is left by "%s"', async (button, ids, state) => {
    const { current, press, read } = await open();
    press(button);
    expect([popup(), read(), current.name]).toEqual([null, ids, state]);
  });

  it('has read that of which one follows the link', async () => {
    const { read } = await open();
    popup()!.querySelector('a')!.click();
    expect(read()).toBe('[2]');
  });

  it('opens once, then with what has come meanwhile, and goes with its event', async () => {
    const { cache, check, press, state } = await open();
    cache.push(due({ id: 3, title: 'Tea', start: '2020-01-01T00:00:00Z' }));
    check();
    await new Promise((resolve) => setTimeout(resolve, 600));
    expect(document.querySelectorAll('tx-alert-popup')).toHaveLength(1);
    // Dismissed, the others do not come back by themselves.
    press('');
    await vi.waitFor(() => expect(popup()).not.toBeNull());
    expect([...popup()!.querySelectorAll('h2')].map((title) => title.textContent)).toEqual(['Tea']);
    state.setAlertObservable(app({ url_name: 'members' }) as unknown as App);
    expect(popup()).toBeNull();
  });
});

describe('the screen of alerts', () => {
  async function open(given: Parameters<typeof page>[0]) {
    const layer = page(given);
    layer.current.name = 'app.user.alerts';
    const { host, texts } = layer.render('<tx-app><tx-user-alerts></tx-user-alerts></tx-app>');
    document.body.replaceChildren(host);
    await layer.pass(50);
    return {
      ...layer,
      host,
      texts,
      titles: () => texts('tx-alert-card h2'),
      async press(selector: string) {
        host.querySelector<HTMLElement>(selector)!.click();
        await layer.pass(50);
      },
    };
  }
  const alerts = [
    due({ id: 1, title: 'First' }),
    due({ id: 2, title: 'Second', start: at(-10) }),
    due({ id: 3, title: 'Put away' }),
    due({ id: 4, title: 'To come', start: at(20) }),
  ];

  it('puts alerts away in their place, and takes them out again', async () => {
    const { press, texts, titles, unread } = await open({
      alerts,
      answers: { 'apps/demo/alerts/2/archive/': {}, 'apps/demo/alerts/3/unarchive/': {} },
      me: { archived_alerts: [3] },
    });
    expect([titles(), unread()]).toEqual([['Second', 'First'], 0]);
    await press('tx-alert-card button');
    expect(titles()).toEqual(['Second', 'First']);
    expect(texts('[role=tab]')).toEqual(['My Alerts (2)', 'Archived (2)']);
    expect(texts('tx-alert-card button')).toEqual(['Unarchive', 'Archive']);
    await press('[role=tab]:last-child');
    expect(titles()).toEqual(['Second', 'Put away']);
    await press('tx-alert-card:last-child button');
    expect(titles()).toEqual(['Second']);
    await press('[role=tab]');
    expect(titles()).toEqual(['Second', 'First', 'Put away']);
  });

  it('shows what comes meanwhile, for no popup does', async () => {
    const { pass, titles, unread } = await open({ alerts: alerts.slice(2) });
    expect(titles()).toEqual(['Put away']);
    await pass(20_100);
    await pass(10);
    expect([titles(), unread()]).toEqual([['To come', 'Put away'], 0]);
  });

  it('keeps the button when the server refuses, and says so', async () => {
    const { press, texts, toasts } = await open({ alerts: alerts.slice(0, 1), me: {} });
    await press('tx-alert-card button');
    expect([texts('tx-alert-card button'), toasts.length]).toEqual([['Archive'], 1]);
  });

  it.each([
    ['that there are none', [], undefined, 'There have not been any alerts yet.'],
    ['that all are put away', [due({ id: 3 })], { archived_alerts: [3] }, 'You have archived all'],
    ['that they did not come', undefined, undefined, 'check your connection'],
  ])('says %s', async (_what, list, me, text) => {
    const { host } = await open({
      alerts: list,
      me,
      answers: list ? {} : { 'apps/demo/alerts/': 503 },
    });
    expect(host.textContent).toContain(text);
  });
});

it('draws alerts as light nodes, the new ones marked', async () => {
  const { cache, pass, render, sent } = page({
    alerts: [due({ id: 1 }), due({ id: 2, start: at(-5), description_rich: '<i>Hi</i>' })],
    answers: { 'apps/demo/alerts/2/archive/': {} },
    me: { read_alerts: [1] },
  });
  vi.stubGlobal('CONFIG', { TARVIX_URL: 'maker.example' });
  const { host } = render('<tx-app><vd-alerts-list alerts="alerts"></vd-alerts-list></tx-app>', {
    alerts: cache.query(),
  });
  const texts = [...host.querySelectorAll('article')].map(({ textContent }) => textContent);
  expect(texts).toEqual([
    'Lunch05/05/27 12:59pm New nowHiArchive',
    'Lunch05/05/27 12:59pm 1 minute agoHall 2Archive',
  ]);
  host.querySelector('button')!.click();
  await pass(10);
  expect(sent).toEqual(['POST apps/demo/alerts/2/archive/', 'POST apps/demo/alerts/2/read/']);
});

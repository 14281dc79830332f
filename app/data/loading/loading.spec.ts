import 'fake-indexeddb/auto';
import { angular, configure, inject } from '@app/kit';
import { network } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import { App } from '../app/app.models';
import '../cache/offline-store';
import '../cache/resource-caches';
import '../requests/tarvix-api';
import { loginDeleted$ } from '../identity/login-record';
import { model } from '../models/model';
import { People } from '../people/people.models';
import { deviceStorage } from '../storage/device-storage';
import '../storage/storage.service';
import { BootstrapperService } from './bootstrapper.service';
import { firstScreenStands } from './first-screen';
import './bootstrapper';
import './resource.service';
import { forgetAnswers } from './throttle';

interface Item {
  id: number;
  app: string;
}

const Talk = model<Item>('LoadedTalk', { path: 'apps/:app/talks/:id/', cache: 'loaded-talk' });
const Note = model<Item>('LoadedNote', {
  path: 'apps/:app/users/:user/notes/:id/',
  cache: 'loaded-note',
});
model<Item>('LoadedLimits', { path: 'apps/:app/limits/', cache: 'loaded-limits', id: 'app' });
const Page = model<Item>('LoadedPage', {
  path: 'apps/:app/modules/:module/page/',
  cache: 'loaded-page',
});

const registrations = configure(angular.module('registrations', []), () =>
  inject('$txBootstrapperProvider')
    .get('LoadedLimits')
    .query(Talk, ['LoadedTalk'])
    .auth([Note])
    .frame(Note)
    .module(Page, 'page'),
).name;

const answers: Record<string, unknown> = {};
let sent: string[];
let layer: ReturnType<typeof olderLayer>;

function start(user?: string, module = registrations): void {
  const net = network(answers);
  sent = net.sent;
  layer = olderLayer({
    modules: [module],
    fakes: {
      ...net.fakes,
      $txRealtime: { on: () => [] },
      $txAuthToken: { getUsername: () => user, isAuthenticated: () => !!user },
      $txAuthAccess: {},
    },
  });
  show('a');
}

const show = (event: string) => layer.get('$txOfflineCache').setBlock(event);
const ids = (wanted = Talk) =>
  layer.run(() => inject(wanted).cache.query()).map(({ id, app }) => `${app}${id}`);

/** An answer that comes when the test says so. */
function late(path: string): (body: unknown) => void {
  let answer!: (body: unknown) => void;
  answers[path] = new Promise((resolve) => (answer = resolve));
  return answer;
}

beforeEach(() => {
  for (const path of Object.keys(answers)) delete answers[path];
  deviceStorage.clear('bootstrap-v2');
  vi.spyOn(console, 'log').mockReturnValue();
});

describe('a fetcher', () => {
  const fetchTalks = () =>
    layer.run(() => inject('$txResourceService').curryQueryResourceFetcher(inject(Talk)));

  it('asks once for the same records, and replaces those of its event only', async () => {
    start();
    const fetch = fetchTalks();
    layer.run(() =>
      inject(Talk).cache.push([
        { id: 1, app: 'a' },
        { id: 2, app: 'other' },
      ]),
    );
    const answer = late('apps/a/talks/');
    const both = [fetch('a'), fetch('a')];
    show('b');
    answer([{ id: 3 }]);
    await Promise.all(both);
    expect(ids()).toEqual([]);
    show('a');
    expect(ids()).toEqual(['other2', 'a3']);
    expect(sent).toEqual(['apps/a/talks/']);
    // The full load has its other lists to read only.
    await expect(layer.get('$txBootstrapper').join('a')).rejects.toBeDefined();
    expect(sent.filter((path) => path === 'apps/a/talks/')).toHaveLength(1);
  });

  it('keeps what came or went by itself while a list was on its way, and no longer', async () => {
    start();
    const { cache } = layer.run(() => inject(Talk));
    cache.push({ id: 1 }, 'a');
    const answer = late('apps/a/talks/');
    const reading = fetchTalks()('a');
    [2, 3].forEach((id) => cache.push({ id }, 'a'));
    cache.push({ id: 4 }, 'b');
    cache.remove(3, 'a');
    answer([{ id: 3 }, { id: 5 }]);
    await reading;
    expect(ids()).toEqual(['a2', 'a5']);
  });

  it.each([
    ['a refusal', 500, { status: 500 }],
    ['the page of another network', '<!doctype html>', { message: 'The answer is no list.' }],
    ['an object', {}, { message: 'The answer is no list.' }],
    ['nothing', null, { message: 'The answer is no list.' }],
  ])('fails with %s, and leaves the records as they are', async (_name, answer, failure) => {
    start();
    answers['apps/a/talks/'] = answer;
    layer.run(() => inject(Talk).cache.push({ id: 1, app: 'a' }));
    await expect(fetchTalks()('a')).rejects.toMatchObject(failure);
    expect(ids()).toEqual(['a1']);
  });
});

describe('the full load', () => {
  /** One list more than are read at a time. */
  const more = configure(angular.module('more', [registrations]), () =>
    inject('$txBootstrapperProvider').module(Note, 'last'),
  ).name;
  const others: Record<string, unknown> = {
    'apps/a/limits/?user=ann': { chat: true },
    'apps/a/talks/?user=ann': [],
    'apps/a/users/ann/notes/': [],
    'apps/a/module-types/page/': [],
  };
  const lists = { 'apps/a/limits/': { chat: true }, 'apps/a/module-types/page/': [{ id: 7 }] };
  const load = () => layer.get('$txBootstrapper').full('a');
  const join = () => layer.get('$txBootstrapper').join('a');

  it('reads what is registered, into the event that it was started for', async () => {
    start();
    Object.assign(answers, lists);
    const answer = late('apps/a/talks/');
    const loading = load();
    expect(layer.get('$txBootstrapper').isBootstrapping()).toBe(true);
    show('b');
    layer.run(() => inject(Talk).cache.push({ id: 1, app: 'b' }));
    answer([{ id: 1, app: 'a' }]);
    await loading;
    expect(ids()).toEqual(['b1']);
    expect(sent).toEqual(['apps/a/limits/', 'apps/a/talks/', 'apps/a/module-types/page/']);
    expect(layer.get('$txBootstrapper').isBootstrapped('a')).toBe(true);
    expect(layer.get('$txBootstrapper').isBootstrapping()).toBe(false);
  });

  it('is joined by who asks for the same, and begun anew by a refresh', async () => {
    start();
    Object.assign(answers, lists, { 'apps/a/talks/': [] });
    const loader = layer.get('$txBootstrapper');
    await Promise.all([loader.full('a'), loader.join('a')]);
    await loader.join('a');
    expect(sent).toHaveLength(3);
    deviceStorage.put('language-a', 'de');
    await loader.join('a');
    await loader.full('a');
    deviceStorage.clear('language-a');
    expect(sent).toHaveLength(9);
  });

  it('fails with one list, and stores the others', async () => {
    start();
    Object.assign(answers, lists);
    await expect(load()).rejects.toMatchObject({ status: 500 });
    expect(ids(Page)).toHaveLength(1);
    expect(layer.get('$txBootstrapper').isBootstrapped('a')).toBe(false);
  });

  it.each([
    ['fail', () => 500, 0],
    ['hang', () => new Promise(() => undefined), 10_000],
  ])('goes on behind lists that %s, however many', async (_what, answer, wait) => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    start('ann', more);
    layer.run(() => inject(App).cache.push({ url_name: 'a' }));
    for (const path in others) answers[path] = answer();
    answers['apps/a/module-types/last/'] = [{ id: 9, app: 'a' }];
    const loading = expect(load()).rejects.toBeDefined();
    await vi.advanceTimersByTimeAsync(wait + 100);
    await loading;
    expect([ids(Note), sent.length]).toEqual([['a9'], 5]);
    for (const path in others) answers[path] = [{ id: 8 }];
    await vi.advanceTimersByTimeAsync(60_000);
    expect(ids()).toEqual(['a8']);
  });

  it('reads again what got lost on its way, and neither what came nor what was refused', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    start();
    Object.assign(answers, {
      'apps/a/limits/': 429,
      'apps/a/talks/': 500,
      'apps/a/module-types/page/': 404,
    });
    const loading = expect(load()).rejects.toMatchObject({ status: 429 });
    await vi.advanceTimersByTimeAsync(1000);
    await loading;
    expect(sent).toHaveLength(3);
    Object.assign(answers, lists, { 'apps/a/talks/': [{ id: 1, app: 'a' }] });
    await vi.advanceTimersByTimeAsync(3_600_000);
    expect(ids()).toEqual(['a1']);
    expect(sent.slice(3).sort()).toEqual(['apps/a/limits/', 'apps/a/talks/']);
  });

  it.each([
    ['the event is left', () => layer.get('$txBootstrapper').end(), join],
    ['it is begun anew', () => void load(), join],
    ['somebody has signed out', () => loginDeleted$.next(), load],
  ])('goes no further once %s, and serves whoever comes next', async (_what, happen, come) => {
    start('ann', more);
    layer.run(() => inject(App).cache.push({ url_name: 'a' }));
    const waiting = Object.entries(others).map(([path, body]) => [late(path), body] as const);
    const last = 'apps/a/module-types/last/';
    answers[last] = [{ id: 9, app: 'a' }];
    const loading = load();
    await vi.waitFor(() => expect(sent).toHaveLength(4));
    happen();
    for (const [answer, body] of waiting) answer(body);
    await loading;
    await come();
    expect(ids(Note)).toEqual(['a9']);
    expect(sent.filter((path) => path === last)).toHaveLength(1);
  });

  it('asks once for a list that got lost, however many have asked for it', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    start('ann');
    layer.run(() => inject(App).cache.push({ url_name: 'a' }));
    const notes = 'apps/a/users/ann/notes/';
    Object.assign(answers, others, { [notes]: 500 });
    for (const read of [load, () => layer.get('$txBootstrapper').frame('a')]) {
      const reading = expect(read()).rejects.toBeDefined();
      await vi.advanceTimersByTimeAsync(1000);
      await reading;
    }
    sent.length = 0;
    await vi.advanceTimersByTimeAsync(15_000);
    expect(sent).toEqual([notes]);
  });

  it("reads a member's own lists once the event is there", async () => {
    start('ann');
    Object.assign(answers, lists, {
      'apps/a/limits/?user=ann': { chat: true },
      'apps/a/talks/?user=ann': [],
      'apps/a/users/ann/notes/': [{ id: 4, app: 'a' }],
    });
    await load();
    expect(ids(Note)).toEqual([]);
    layer.run(() => inject(App).cache.push({ url_name: 'a' }));
    await load();
    expect(ids(Note)).toEqual(['a4']);
    sent.length = 0;
    await layer.get('$txBootstrapper').frame('a');
    expect(sent).toEqual([]);
    forgetAnswers();
    await layer.get('$txBootstrapper').frame('a');
    expect(sent).toEqual(['apps/a/users/ann/notes/']);
  });
});

describe('the bundles', () => {
  const general = (privacy: string) => ({ App: [], app: { url_name: 'a', privacy }, unknown: [1] });
  const read = (hasOlder = false) =>
    layer.run(() => inject(BootstrapperService)).full('a', () => hasOlder);

  it.each([
    ['public', undefined, true],
    ['private', undefined, false],
    ['private', 'ann', true],
  ])('of a %s event for %s', async (privacy, user, readsBoth) => {
    start(user);
    answers['bootstrap/a/general/'] = general(privacy);
    answers['bootstrap/a/authorized/'] = {
      'loaded-talks': [{ id: 1, app: 'a' }],
      'Loaded-Talk': { id: 2, app: 'a' },
    };
    show('b');
    await read();
    expect(ids()).toEqual([]);
    show('a');
    expect(ids()).toEqual(readsBoth ? ['a1', 'a2'] : []);
    expect(sent).toHaveLength(readsBoth ? 2 : 1);
  });

  it('leave long lists until the first screen stands, where older ones show', async () => {
    start();
    answers['bootstrap/a/general/'] = general('public');
    const answer = late('bootstrap/a/authorized/');
    await read(true);
    expect(sent).toHaveLength(1);
    firstScreenStands();
    await vi.waitFor(() => expect(sent).toHaveLength(2));
    layer.run(() => inject(Talk)).cache.remove(2, 'a');
    answer({ 'loaded-talks': [{ id: 1 }, { id: 2 }] });
    await vi.waitFor(() => expect(ids()).toEqual(['a1']));
  });

  it('are asked for no more once somebody has signed out', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    start();
    answers['bootstrap/a/general/'] = general('public');
    void read(true);
    await vi.advanceTimersByTimeAsync(3000);
    expect(sent).toHaveLength(2);
    loginDeleted$.next();
    await vi.advanceTimersByTimeAsync(3_600_000);
    expect(sent).toHaveLength(2);
  });

  it('leave nobody who has left the event, and whoever came meanwhile', async () => {
    start();
    const { cache } = layer.run(() => inject(People));
    cache.push([{ id: 1 }, { id: 2 }]);
    answers['bootstrap/a/general/'] = general('public');
    const answer = late('bootstrap/a/authorized/');
    const reading = read();
    await vi.waitFor(() => expect(sent).toHaveLength(2));
    cache.push({ id: 3 });
    answer({ people: [{ id: 2 }] });
    await reading;
    expect(cache.query().map(({ id }) => id)).toEqual([2, 3]);
    answers['bootstrap/a/authorized/'] = { people: [] };
    await read();
    expect(cache.query()).toHaveLength(2);
  });

  it('are taken from what the page has asked for early, unless that failed', async () => {
    start();
    answers['bootstrap/a/authorized/'] = { 'loaded-talks': [] };
    const take = (url: string) =>
      url === 'https://api.test/bootstrap/a/general/'
        ? Promise.resolve(general('public'))
        : Promise.reject(new Error('offline'));
    globalThis.EARLY = { take };
    await read();
    globalThis.EARLY = undefined;
    expect(sent).toEqual(['bootstrap/a/authorized/']);
  });

  it.each(['<!doctype html>', {}, null])(
    'fail when another network answers, and are asked for again: %j',
    async (answer) => {
      start();
      answers['bootstrap/a/general/'] = answer;
      await expect(read()).rejects.toThrow('No records came');
      answers['bootstrap/a/general/'] = general('public');
      answers['bootstrap/a/authorized/'] = answer;
      await read(true);
      await vi.waitFor(() => expect(sent).toHaveLength(3));
      answers['bootstrap/a/authorized/'] = { 'loaded-talks': [{ id: 1 }] };
      vi.spyOn(Math, 'random').mockReturnValue(0);
      window.dispatchEvent(new Event('online'));
      await vi.waitFor(() => expect(ids()).toEqual(['a1']));
      expect(sent).toHaveLength(4);
    },
  );
});

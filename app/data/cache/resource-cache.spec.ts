import 'fake-indexeddb/auto';
import { createStore, get, set } from 'idb-keyval';
import { firstValueFrom } from 'rxjs';
import { angular, configure, inject } from '@app/kit';
import { olderLayer } from '@app/testing/older-layer';
import type { RecordHandler } from '../realtime/realtime';
import { nextTurn, type ResourceCache } from './resource-cache';
import type { Snapshot } from './offline-store';
import './offline-store';
import './resource-caches';

interface Item {
  app?: string | null;
  id: number | string;
  module?: number | null;
  at?: Date;
}

const aTurn = () => new Promise((resolve) => setTimeout(resolve, 10));

describe('the caches', () => {
  let handlers: Record<string, RecordHandler>;
  let layer: ReturnType<typeof olderLayer>;
  let cache: ResourceCache<Item>;

  const fakes = {
    $txRealtime: { on: (name: string, handler: RecordHandler) => ((handlers[name] = handler), []) },
  };
  configure(angular.module('channels', []), () =>
    inject('ResourceCacheProvider').useChannelCaches(),
  );

  beforeEach(() => {
    handlers = {};
    layer = olderLayer({ fakes });
    cache = create('item');
  });

  function create(cacheName: string) {
    const names = { pusher_update: 'item.update', pusher_delete: 'item.delete' };
    const toRecord = (raw: object) => ({ ...raw }) as Item;
    return layer.get('ResourceCache').create(toRecord, { cacheName, ...names });
  }

  const show = (block: string) => layer.get('$txOfflineCache').setBlock(block);
  const ids = (items: readonly Item[]) => items.map(({ id }) => id);

  it('lists numbers in ascending order, then other ids as they came', () => {
    cache.push([{ id: 10 }, { id: 'b' }, { id: 2 }, { id: 'a' }, { id: 0 }]);
    expect(ids(cache.query())).toEqual([0, 2, 10, 'b', 'a']);
    expect(cache.single('10')).toBe(cache.single(10));
  });

  it('answers each kind of question, with the same list until something changes', () => {
    cache.push([
      { id: 1, module: 7, at: new Date(1) },
      { id: 2, module: 7, at: new Date(2) },
      { id: 3, module: null },
      { id: 4 },
    ]);
    const questions: [string, () => readonly Item[], Item['id'][]][] = [
      ['everything', () => cache.query(), [1, 2, 3, 4]],
      ['an empty condition', () => cache.query({}), [1, 2, 3, 4]],
      ['a condition', () => cache.query({ module: 7 }), [1, 2]],
      ['a text is no number', () => cache.query({ module: '7' }), []],
      ['a field without a value', () => cache.query({ module: undefined }), [4]],
      ['null', () => cache.query({ module: null }), [3]],
      ['one date', () => cache.query({ at: new Date(1) }), [1]],
      ['another date', () => cache.query({ at: new Date(2) }), [2]],
      ['ids in their order', () => cache.query([3, 9, 1]), [3, 1]],
      ['a filter', () => cache.query((item) => item.module), [1, 2]],
      [
        'another filter that answers with numbers',
        () => cache.query((item) => Number(item.id) - 1),
        [2, 3, 4],
      ],
      ['both', () => cache.query({ module: 7 }, (item) => item.id === 2), [2]],
    ];
    const answers = questions.map(([, ask]) => ask());
    questions.forEach(([name, ask, expected], index) => {
      expect(ids(ask()), name).toEqual(expected);
      expect(ask(), name).toBe(answers[index]);
    });
    cache.push({ id: 5, module: 7 });
    expect(ids(cache.query({ module: 7 }))).toEqual([1, 2, 5]);
  });

  it('refuses records without an id and stores none of them', () => {
    expect(() => cache.push([{ id: 1 }, { module: 7 }])).toThrow(
      'Cache: item, Cannot match ID for these items! 1 without "id".',
    );
    expect(() => cache.remove(undefined)).toThrow('No id was specified!');
    expect(cache.query()).toEqual([]);
  });

  it('ends with what the server has, in whatever order answers and messages come', async () => {
    // Some thousand timers would take a busy machine too long.
    const settled = async () => {
      for (let turn = 0; turn < 10; turn++) await undefined;
    };
    for (let seed = 1; seed <= 100; seed++) {
      let state = seed;
      const random = (below: number) => (state = (state * 48271) % 2147483647) % below;
      const block = `event ${seed}`;
      show(block);
      const isTold = seed % 2 > 0;
      const server = new Map<number, Item>();
      const late: (() => void)[] = [];
      const answer = <T>(now: T) =>
        new Promise<T>((resolve) => late.push(() => resolve(now))) as never;
      const acts = [
        () => {
          const item = {
            id: random(5),
            module: random(2),
            at: new Date(server.size + late.length),
          };
          server.set(item.id, item);
          if (isTold || random(2)) handlers['item.update']!(block, item);
        },
        () => {
          const id = random(5);
          server.delete(id);
          if (isTold || random(2)) handlers['item.delete']!(block, { id });
        },
        () => void cache.replace(answer([...server.values()]), undefined, block),
        () => {
          const module = random(2);
          const list = [...server.values()].filter((item) => item.module === module);
          void cache.replace(answer(list), { app: block, module }, block);
        },
        () => void cache.take(answer([...server.values()]), block),
        async () => {
          late.splice(random(late.length + 1), 1)[0]?.();
          await settled();
        },
        () => void cache.fromPromise(answer([...server.values()])),
      ];
      for (let step = 0; step < 20; step++) await acts[random(acts.length)]!();
      // The last question knows of changes that nobody was told of.
      if (!isTold) acts[2]!();
      while (late.length > 0) await acts[5]!();
      await settled();
      const held = Object.values(cache.getData(block)).map(({ app: _, ...item }) => item);
      const expected = [...server.values()].sort((a, b) => Number(a.id) - Number(b.id));
      expect(held, `seed ${seed}`).toEqual(expected);
    }
  });

  it('keeps only what a whole list of an event holds, and what is newer than that list', () => {
    for (const event of ['a', 'b']) cache.push([{ id: 1 }, { id: 2 }, { id: 3 }], event);
    const asked = nextTurn();
    cache.push({ id: 3 }, 'a');
    show('b');
    cache.keepOnly([{ id: '1' }], 'a', asked);
    expect(ids(cache.query())).toEqual([1, 2, 3]);
    show('a');
    const left = cache.query();
    expect(ids(left)).toEqual([1, 3]);
    expect(cache.keepOnly([{ id: 1 }], 'a', asked).query()).toBe(left);
  });

  it('has each record name its event', () => {
    cache.push([{ id: 1 }, { id: 2, app: null }], 'a');
    show('a');
    expect(cache.query({ app: 'a' })).toHaveLength(2);
  });

  it('keeps what was asked for one event out of the next one', async () => {
    show('a');
    cache.push({ id: 1 });
    let answer!: (items: Item[]) => void;
    const loaded = cache.fromPromise(new Promise<Item[]>((resolve) => (answer = resolve)), true);
    show('b');
    cache.push([{ id: 1 }, { id: 2 }]);
    answer([{ id: 3 }]);
    await loaded;
    expect(ids(cache.query())).toEqual([1, 2]);
    show('a');
    expect(ids(cache.query())).toEqual([3]);
    const late = new Promise<Item[]>((resolve) => (answer = resolve));
    const replaced = cache.replace(late as never, undefined, 'a');
    // A later list of another event says nothing of this one.
    await cache.replace(Promise.resolve([]) as never, undefined, 'b');
    answer([{ id: 4 }]);
    await replaced;
    expect(ids(cache.query())).toEqual([4]);
  });

  it.each([
    ['its own event', true, { a: [1, 2], b: [1] }],
    ['the one on show', false, { a: [1], b: [1, 2] }],
  ])('follows the messages of a channel in %s', (_name, usesChannels, left) => {
    layer = olderLayer({ modules: usesChannels ? ['channels'] : [], fakes });
    cache = create('item');
    show('a');
    cache.push([{ id: 1 }, { id: 2 }], 'a').push([{ id: 1 }, { id: 2 }], 'b');
    handlers['item.delete']!('b', { id: 2 });
    handlers['item.update']!('b', { id: 1, module: 5 });
    expect(ids(cache.query())).toEqual(left.a);
    expect(cache.single(1)?.module).toBe(usesChannels ? undefined : 5);
    show('b');
    expect(ids(cache.query())).toEqual(left.b);
  });

  it('tells its readers the latest list at once, and a burst of changes as one', async () => {
    const seen: Item['id'][][] = [];
    cache.push({ id: 1 });
    await aTurn();
    const following = cache.observer.subscribe((items) => seen.push(ids(items)));
    cache.push({ id: 2 }).push({ id: 3 }).clear({ id: 1 });
    await aTurn();
    following.unsubscribe();
    expect(seen).toEqual([[1], [2, 3]]);
    expect(ids(await firstValueFrom(cache.observer))).toEqual([2, 3]);
  });

  it('writes only the lists that have changed, and long ones less often', async () => {
    const caches = layer.get('ResourceCache');
    const clock = vi.spyOn(performance, 'now').mockReturnValue(0);
    const save = vi.spyOn(layer.get('$txOfflineCache'), 'save');
    const people = create('people');
    people.push(Array.from({ length: 1000 }, (_, id) => ({ id })));
    // It changes while it is written.
    save.mockImplementationOnce(async () => void cache.push({ id: 1 }));
    await caches.saveOffline();
    save.mockRejectedValueOnce(new Error('full'));
    await expect(caches.saveOffline()).rejects.toThrow('full');
    for (const time of [5, 99, 101, 299, 301]) {
      clock.mockReturnValue(time * 1000);
      people.remove(time);
      await caches.saveOffline();
    }
    await caches.saveOffline();
    const written = save.mock.calls.flatMap(([lists]) => Object.keys(lists));
    expect(written).toEqual(['item', 'people', 'item', 'people', 'people', 'item']);
    // Once somebody has signed out, no list may wait.
    await caches.saveOffline(undefined, true);
    const hidden = save.mock.calls.slice(written.length).map(([lists]) => lists);
    expect(hidden).toEqual([{ item: [] }, { people: [] }]);
    vi.restoreAllMocks();
  });

  it('writes all that the device takes', async () => {
    const caches = layer.get('ResourceCache');
    const nobodyCanKeep = { id: 1, module: (() => 7) as never };
    create('people').push(nobodyCanKeep);
    const last = create('last').push({ id: 2 });
    await expect(caches.saveOffline()).rejects.toThrow();
    await caches.loadOffline();
    expect(ids(last.query())).toEqual([2]);
  });

  it('brings an event back from the device, into the event it belongs to', async () => {
    const caches = layer.get('ResourceCache');
    const at = new Date(5);
    show('a');
    cache.push({ id: 1, at });
    await caches.saveOffline();
    cache.push({ id: 2 });
    const loading = caches.loadOffline('a');
    show('b');
    await loading;
    expect(cache.query()).toEqual([]);
    show('a');
    expect(cache.query()).toEqual([{ id: 1, app: 'a', at }]);
    show('never opened');
    await caches.loadOffline();
    expect(cache.query()).toEqual([]);
  });

  it('reads what a former version has kept, and leaves nothing of it', async () => {
    const caches = layer.get('ResourceCache');
    const store = createStore('tarvix', 'tarvix');
    await set('a', { item: [{ id: 1 }] }, store);
    show('a');
    await caches.loadOffline();
    expect(ids(cache.query())).toEqual([1]);
    await caches.saveOffline();
    expect(await get('a', store)).toBeUndefined();
    await caches.loadOffline();
    expect(ids(cache.query())).toEqual([1]);
  });

  it('goes on without a copy that is late, and lets nothing take its place', async () => {
    const caches = layer.get('ResourceCache');
    const store = layer.get('$txOfflineCache');
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    for (const [fresh, kept] of [
      [undefined, 1],
      [2, 2],
    ]) {
      const copy = new Promise<Snapshot>((resolve) => {
        setTimeout(() => resolve({ item: [{ id: 1 }] }), 3000);
      });
      vi.spyOn(store, 'load').mockReturnValue(copy);
      const save = vi.spyOn(store, 'save');
      show('a');
      const loading = caches.loadOffline();
      await vi.advanceTimersByTimeAsync(2000);
      await loading;
      if (fresh) cache.push({ id: fresh });
      await caches.saveOffline();
      expect(save).not.toHaveBeenCalled();
      await vi.advanceTimersByTimeAsync(1000);
      expect(ids(cache.query())).toEqual([kept]);
    }
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('goes on without what the device holds but nobody can read', async () => {
    const log = vi.spyOn(console, 'error').mockReturnValue();
    await layer.get('$txOfflineCache').save({ item: [{ module: 7 }] }, 'a');
    show('a');
    await layer.get('ResourceCache').loadOffline();
    expect(cache.push({ id: 1 }).query()).toEqual([{ id: 1, app: 'a' }]);
    expect(log).toHaveBeenCalledOnce();
  });
});

import { TestBed } from '@angular/core/testing';
import { firstValueFrom, from, Subject } from 'rxjs';
import { AblyMessagingService } from '@app/data/realtime/ably-messaging.service';
import { HttpClient } from '@app/data/requests/http-client';
import { inject, PolyfillService, type Type } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { messagesFrom } from '@app/testing/messages';
import { comment, feedModule, person, post } from '@demo/records';
import { ActivityFeedService } from './activity-feed.service';
import { FeedModule, type FeedModuleRecord, type PostRecord } from './feed.models';

const ben = person({ id: 9 });
const turn = (seconds = 0) => new Promise((resolve) => setTimeout(resolve, seconds * 1000));

/** A feed as the server lists it, newest first, and the service that reads it for Ann. */
function feed(count: number, settings: Partial<FeedModuleRecord> = {}) {
  const written = (id: number, given: Partial<PostRecord> = {}) =>
    post({ id, author: ben, created: new Date(id * 60_000).toISOString(), ...given });
  const server = Array.from({ length: count }, (_, index) => written(count - index));
  const state = { asked: 0, isDown: false, isOdd: false, seconds: 0 };
  const messages = new Subject<{ name: string; data: string }>();
  const layer = eventLayer({ me: () => person({ id: 5 }) });
  layer.run(() => inject(FeedModule)).cache.push(feedModule(settings));

  const answer = async (url: string) => {
    const { searchParams } = new URL(url);
    const [offset, limit] = ['offset', 'limit'].map((name) => Number(searchParams.get(name)));
    const results = structuredClone(server.slice(offset, offset! + limit!));
    const next = offset! + limit! < server.length ? 'more' : null;
    state.asked++;
    await turn(state.seconds);
    if (state.isDown) throw new Error('offline');
    return state.isOdd ? {} : { results, next };
  };
  globalThis.CONFIG = { API_URL: 'https://api.test/' } as typeof CONFIG;
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpClient, useValue: { get: (url: string) => from(answer(url)) } },
      { provide: AblyMessagingService, useValue: messagesFrom(messages) },
      {
        provide: PolyfillService,
        useValue: { getByClass: (type: Type<unknown>) => layer.run(() => inject(type)) },
      },
    ],
  });
  const service = TestBed.inject(ActivityFeedService);
  const until = new Subject<void>();
  service.initialiseModule('demo', 36, until);
  const tell = (name: string, record: object) =>
    messages.next({ name, data: JSON.stringify({ app: 'demo', ...record }) });
  return {
    server,
    service,
    state,
    until,
    tell,
    written,
    /** Somebody writes a post, or an organiser deletes one. */
    write: (id: number, given: Partial<PostRecord> = {}) => {
      server.unshift(written(id, given));
      tell('feedpost.create', { ...server[0], author: 9, author_inlined: ben });
    },
    remove: (id: number) => {
      server.splice(
        server.findIndex((one) => one.id === id),
        1,
      );
      tell('feedpost.delete', { id });
    },
    pages: async () => {
      const pages = await firstValueFrom(service.getPagesAndPosts(until));
      return Object.fromEntries([...pages].map(([page, posts]) => [page, posts.map(idOf)]));
    },
    more: async () => {
      service.loadMorePosts(until);
      await turn();
      await turn();
    },
    previous: async () => {
      service.loadPreviousPosts(until).subscribe();
      await turn();
      await turn();
    },
    newPosts: () => firstValueFrom(service.getNewPosts(until)),
  };
}

const idOf = ({ id }: { id: number }) => id;
const down = (first: number, count: number) =>
  Array.from({ length: count }, (_, index) => first - index);

describe('the pages of a feed', () => {
  it('are the two around the reader, down to the last post and back', async () => {
    const { more, pages, previous, service } = feed(25);
    await turn();
    expect(await pages()).toEqual({ 0: down(25, 10) });
    await more();
    await more();
    expect(await pages()).toEqual({ 0: [], 1: down(15, 10), 2: down(5, 5) });
    expect(service.morePosts$.value).toBe(false);
    await more();
    await previous();
    expect(await pages()).toEqual({ 0: down(25, 10), 1: down(15, 10), 2: [] });
    expect([service.visiblePages, service.morePosts$.value]).toEqual([[0, 1], true]);
    await previous();
    expect(service.visiblePages).toEqual([0, 1]);
  });

  it('neither repeat nor leave out a post while others write and delete', async () => {
    const { more, newPosts, pages, previous, remove, service, until, write } = feed(40);
    await turn();
    for (const id of [41, 42, 43]) write(id);
    remove(35);
    remove(42);
    await more();
    write(44);
    await more();
    expect(await pages()).toEqual({ 0: [], 1: down(30, 10), 2: down(20, 10) });
    await previous();
    const first = (await pages())[0]!;
    expect(first).toEqual(expect.arrayContaining(down(40, 10).filter((id) => id !== 35)));
    expect(await newPosts()).toBe(3);
    service.refreshPosts(until);
    await turn();
    expect([await newPosts(), (await pages())[0]!.slice(0, 4)]).toEqual([0, [44, 43, 41, 40]]);
  });

  it('leave out none when a post is deleted from a page that was dropped', async () => {
    const { more, pages, remove } = feed(50);
    await turn();
    await more();
    await more();
    remove(45);
    await more();
    expect((await pages())[3]).toEqual(down(20, 10));
  });

  it('stay while they are in sight, however few posts of each show', async () => {
    const { service, until } = feed(40);
    await turn();
    for (let page = 1; page < 4; page++) {
      service.loadMorePosts(until, () => true);
      await turn();
    }
    expect(service.visiblePages).toEqual([0, 1, 2, 3]);
  });

  it('are asked for again after a failure, which takes none away', async () => {
    const { more, pages, service, state } = feed(30);
    await turn();
    await more();
    state.isDown = true;
    await more();
    expect(service.failedPage).toBe(2);
    expect(Object.values(await pages()).flat()).toEqual(down(30, 20));
    state.isDown = false;
    service.again();
    await turn();
    await turn();
    expect([service.failedPage, service.visiblePages]).toEqual([undefined, [1, 2]]);
  });

  it('stay until a refresh has read new ones, which the button offers meanwhile', async () => {
    const { newPosts, pages, server, service, state, tell, until, write, written } = feed(12);
    await turn();
    write(13);
    state.isDown = true;
    await expect(service.refreshPosts(until)).rejects.toThrow('offline');
    server.unshift(written(14));
    expect(await service.onNewPost({ id: 14 }, until)).toBe(false);
    expect([await pages(), await newPosts()]).toEqual([{ 0: down(12, 10) }, 2]);
    expect(service.failedPage).toBeUndefined();
    state.isDown = false;
    const isRead = service.refreshPosts(until);
    write(15);
    await isRead;
    expect([await pages(), await newPosts()]).toEqual([{ 0: down(14, 10) }, 1]);
    server.unshift(written(16));
    const isListed = service.refreshPosts(until);
    tell('feedpost.create', { ...server[0], author: 9, author_inlined: ben });
    await isListed;
    expect([await pages(), await newPosts()]).toEqual([{ 0: down(16, 10) }, 0]);
  });

  it('are those of the latest refresh', async () => {
    const { newPosts, pages, server, service, until } = feed(30);
    const overtaken = service.onNewPost({ id: 30 }, until);
    server.length = 5;
    await service.refreshPosts(until);
    expect([await overtaken, await newPosts(), await pages()]).toEqual([
      true,
      0,
      { 0: down(30, 5) },
    ]);
  });
});

describe('where answers take long', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());
  const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

  it('a page has failed after 10 s, and shows once when it comes', async () => {
    const { pages, service, state, until } = feed(25);
    state.seconds = 12;
    for (const [ask, page, shown] of [
      [() => service.initialiseModule('demo', 36, until), 0, { 0: down(25, 10) }],
      [() => service.loadMorePosts(until), 1, { 0: down(25, 10), 1: down(15, 10) }],
      [() => service.loadMorePosts(until), 2, { 0: [], 1: down(15, 10), 2: down(5, 5) }],
      [() => service.loadPreviousPosts(until), 0, { 0: down(25, 10), 1: down(15, 10), 2: [] }],
    ] as const) {
      ask();
      await wait(11);
      expect(service.failedPage).toBe(page);
      service.again();
      for (const seconds of [2, 3600]) {
        await wait(seconds);
        expect([service.failedPage, await pages()]).toEqual([undefined, shown]);
      }
    }
  });

  it('a page that was lost is asked for until it comes, or its screen is left', async () => {
    const { service, state, until } = feed(25);
    await wait(1);
    state.isDown = true;
    // Who scrolls on does not hurry it.
    for (let scrolled = 0; scrolled < 9; scrolled++) {
      service.loadMorePosts(until);
      await wait(0.1);
    }
    await wait(120);
    expect([service.failedPage, state.asked]).toEqual([1, expect.toSatisfy((n) => n < 6)]);
    state.isDown = false;
    await wait(900);
    expect(service.visiblePages).toEqual([0, 1]);
    state.isDown = true;
    service.loadMorePosts(until);
    until.next();
    const { asked } = state;
    await wait(3600);
    expect([state.asked, service.visiblePages]).toEqual([asked, [0, 1]]);
  });

  it('the first page leaves as new what it does not hold', async () => {
    const { newPosts, pages, service, state, until, write } = feed(12);
    state.isDown = true;
    await wait(1);
    write(13);
    state.isDown = false;
    service.again();
    write(14);
    await wait(1);
    service.loadMorePosts(until);
    await wait(1);
    expect([await pages(), await newPosts()]).toEqual([{ 0: down(13, 10), 1: down(3, 3) }, 1]);
  });

  it('what was missed is asked for until it comes, and takes back nothing newer', async () => {
    const { newPosts, server, service, state, until, written } = feed(12);
    await wait(1);
    server.unshift(written(13));
    Object.assign(state, { asked: 0, isDown: true });
    // A phone may lose its connection again and again.
    for (let missed = 0; missed < 9; missed++) service.catchUp(until);
    await wait(1);
    Object.assign(state, { isDown: false, seconds: 20 });
    await wait(16);
    expect(state.asked).toBe(10);
    service.onPostLike({ ...service.find(12)!, likes: [5] });
    await wait(20);
    expect([await newPosts(), service.find(12)!.likes]).toEqual([1, [5]]);
  });

  it('a refresh has half a minute, and never brings what is older than here, or is not wanted', async () => {
    const { pages, service, state, until, write } = feed(12);
    await wait(1);
    write(13);
    state.seconds = 29;
    const refreshed = service.refreshPosts(until);
    service.onPostLike({ ...service.find(12)!, likes: [5] });
    await wait(30);
    await refreshed;
    expect([await pages(), service.find(12)!.likes]).toEqual([{ 0: down(13, 10) }, [5]]);
    const overtaken = service.refreshPosts(until);
    write(14);
    state.seconds = 1;
    void service.refreshPosts(until);
    await wait(30);
    await overtaken;
    write(15);
    const unwanted = expect(service.refreshPosts(until, () => false)).rejects.toThrow();
    state.seconds = 31;
    const late = expect(service.refreshPosts(until)).rejects.toThrow();
    await wait(60);
    await Promise.all([unwanted, late]);
    expect(await pages()).toEqual({ 0: down(14, 10) });
  });

  it('a post is no news to the feed that was opened meanwhile', async () => {
    const { newPosts, service, state, until } = feed(3);
    state.seconds = 2;
    const offered = service.onNewPost({ id: 4 }, until);
    await wait(1);
    until.next();
    service.initialiseModule('demo', 37, until);
    await wait(2);
    await offered;
    expect(await newPosts()).toBe(0);
  });
});

describe('a change that is told live', () => {
  const hi = comment({ id: 70, feed_post: 2, author: ben });

  it.each<[what: string, name: string, record: object, expected?: Partial<PostRecord>]>([
    [
      'a like',
      'feedpost.update',
      { id: 2, likes: [5], text: 'New', is_visible: true, moderation: 'accepted' },
      { likes: [5] },
    ],
    [
      'a second thought of an organiser',
      'feedpost.update',
      { id: 2, likes: [], is_visible: true, moderation: 'pending' },
      { moderation: 'pending' },
    ],
    ['a like elsewhere', 'feedpost.update', { id: 2, likes: [5], app: 'members' }, {}],
    ['a deletion', 'feedpost.delete', { id: 2 }],
    ['a deletion elsewhere', 'feedpost.delete', { id: 2, app: 'members' }, {}],
    [
      'a comment',
      'feedpostcomment.create',
      { ...hi, author: 9, author_inline: ben },
      { comments: [expect.objectContaining({ id: 70, author: ben })] },
    ],
    ['a comment elsewhere', 'feedpostcomment.create', { ...hi, app: 'members' }, {}],
  ])(
    'changes a post once, and only in its own event: %s',
    async (_what, name, record, expected) => {
      const { service, tell } = feed(3);
      await turn();
      const before = service.find(2);
      tell(name, record);
      tell(name, record);
      expect(service.find(2)).toEqual(expected && { ...before, ...expected });
    },
  );

  it('of a comment changes its likes, or takes it away', async () => {
    const { service, tell } = feed(3);
    await turn();
    service.onSubmitComment(2, hi, ben);
    const changed = { likes: [5, 9], moderation: 'pending' };
    tell('feedpostcomment.update', { ...hi, author: 9, text: 'New', ...changed });
    expect(service.find(2)!.comments).toEqual([{ ...hi, ...changed }]);
    // It names no post.
    tell('feedpostcomment.delete', { id: 70 });
    expect(service.find(2)!.comments).toEqual([]);
    // While it waited for an organiser, it may not have been listed.
    tell('feedpostcomment.update', { ...hi, author: 9, author_inline: ben });
    expect(service.find(2)!.comments).toHaveLength(1);
  });

  it('announces posts of others in this feed, once each and once they may be read', async () => {
    const { newPosts, tell, write, written } = feed(3, { moderated: true });
    await turn();
    write(4);
    tell('feedpost.create', { ...written(4), author: 9 });
    write(5, { module: 37 });
    write(6, { app: 'members' });
    tell('feedpost.create', { ...written(7), author: 5, author_inlined: person({ id: 5 }) });
    write(8, { moderation: 'pending' });
    expect(await newPosts()).toBe(1);
    tell('feedpost.update', { ...written(8), author: 9 });
    expect(await newPosts()).toBe(2);
    tell('feedpost.update', { ...written(8), author: 9, is_visible: false });
    expect(await newPosts()).toBe(1);
  });

  it('is caught up with when it was missed', async () => {
    const { newPosts, server, service, until, written } = feed(12);
    await turn();
    server.unshift(written(14), written(13));
    server[3] = { ...server[3]!, likes: [9] };
    service.catchUp(until);
    await turn();
    await turn();
    expect([await newPosts(), service.find(11)!.likes]).toEqual([2, [9]]);
  });
});

it('takes an answer that is no post for a failure, and lists nothing of it', async () => {
  const { service, until } = feed(1);
  await turn();
  await expect(service.initialisePost('demo', 99, until)).rejects.toThrow('not the post');
  expect(service.posts$.value.map(idOf)).toEqual([1]);
});

it('takes an answer that is no list of posts for a failure', async () => {
  const { service, state, until } = feed(1);
  state.isOdd = true;
  await expect(service.refreshPosts(until)).rejects.toThrow('no list');
  expect(service.failedPage).toBe(0);
});

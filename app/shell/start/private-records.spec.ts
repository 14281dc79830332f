import 'fake-indexeddb/auto';
import { angular, configure, inject } from '@app/kit';
import '@app/data/cache/offline-store';
import { nextTurn } from '@app/data/cache/resource-cache';
import '@app/data/cache/resource-caches';
import '@app/data/identity';
import { OfflineDataResolver } from '@app/data/loading/offline-data.resolver';
import type { RecordHandler } from '@app/data/realtime/realtime';
import { network } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import * as records from '@demo/records';
import '@app/shared/navigation/navigation.service';
import { forgetPrivateEvents } from '../app/signing-out';
import './features';

const ANN = 5;
const BEN = 9;
const EVE = 7;

/** Of each kind a record of Ann's (1) and one of others (2), by cache and message. What belongs to another comes first. */
const kinds: [cache: string, message: string, own: object, others: object][] = [
  [
    'chatmessage',
    'chatmessage',
    records.chatMessage({ id: 1, chat: 1, sender: BEN }),
    records.chatMessage({ id: 2, chat: 2, sender: BEN }),
  ],
  [
    'chat',
    'chat',
    records.chat({ id: 1, peers: [ANN, BEN] }),
    records.chat({ id: 2, peers: [BEN, EVE] }),
  ],
  ['txnote', 'note', records.note({ id: 1, user: 'ann' }), records.note({ id: 2, user: 'ben' })],
  [
    'meeting-revision',
    'meetingrevision',
    records.meetingRevision({ id: 1, proposed_by: BEN, participants: [BEN, ANN] }),
    records.meetingRevision({ id: 2, proposed_by: BEN, participants: [BEN, EVE] }),
  ],
  [
    'meeting-proposal',
    'meetingproposal',
    records.meeting({ id: 1, created_by: BEN, participants: [BEN, ANN] }),
    records.meeting({ id: 2, created_by: BEN, participants: [BEN, EVE] }),
  ],
  ['textpollresponse', 'textpollresponse', { id: 1, pollresponse: 1 }, { id: 2, pollresponse: 2 }],
  [
    'pollresponse',
    'pollresponse',
    records.pollResponse({ id: 1, person: ANN }),
    records.pollResponse({ id: 2, person: BEN }),
  ],
  [
    'challengeattempt',
    'challengeattempt',
    records.attempt({ id: 1, person: ANN }),
    records.attempt({ id: 2, person: BEN }),
  ],
  [
    'completed-challenge',
    'completed-challenge',
    records.completedChallenge({ id: 1, person: ANN }),
    records.completedChallenge({ id: 2, person: BEN }),
  ],
];

/** What is everybody's, though a record of it may name somebody. */
const open: [cache: string, record: object][] = [
  ['qandaquestion', records.question({ id: 3, asked_by: BEN })],
  ['qandaquestionvote', records.vote({ id: 3, person: BEN })],
  ['feedpost', records.post({ id: 3 })],
  ['alert', records.alert({ id: 3 })],
  ['livepollgroup', records.livePollGroup({ id: 3 })],
];

const channels = configure(angular.module('private-channels', []), () =>
  inject('ResourceCacheProvider').useChannelCaches(),
).name;

function start() {
  const handlers: Record<string, RecordHandler> = {};
  const layer = olderLayer({
    modules: [channels],
    fakes: {
      ...network({}).fakes,
      $state: {},
      $txRealtime: { on: (name, handler) => ((handlers[name] = handler), []) },
    },
  });
  layer.run(forgetPrivateEvents);
  const resolver = layer.run(() => inject(OfflineDataResolver));
  const all = layer.get('ResourceCache');
  const token = layer.get('$txAuthToken');
  const find = (name: string) => all.getCaches().find((cache) => cache.getName() === name)!;
  return {
    ...layer,
    find,
    load: () => resolver.resolve({ params: () => ({ appUrl: 'demo' }) }),
    signIn: (username = 'ann') => token.setData({ token: 't', user: { id: 1, username } } as never),
    // Whose login it is stands in no such record: this `user` is a number.
    know: (id = ANN, app = 'demo') =>
      token.setPerson(records.person({ id, user: 1 as never, app }) as never),
    tell(message: string, record: object, app = 'demo') {
      handlers[message]!(app, record);
    },
    tellAll(app = 'demo') {
      for (const [, message, own, others] of kinds) {
        handlers[`${message}.create`]!(app, own);
        handlers[`${message}.update`]!(app, others);
      }
      for (const [message, record] of open) handlers[`${message}.create`]!(app, record);
      layer.check();
    },
    /** The ids that are here, by cache. */
    held: (app = 'demo', of: (string | undefined)[] = kinds.map(([cache]) => cache)) =>
      Object.fromEntries(of.map((name) => [name, Object.keys(find(name!).getData(app))])),
  };
}

const each = (ids: string[], but: Record<string, string[]> = {}) => ({
  ...Object.fromEntries(kinds.map(([cache]) => [cache, ids])),
  ...but,
});

beforeEach(() => localStorage.clear());

describe('what messages tell of everybody', () => {
  it('comes in only where it is the attendee’s, once it is known who that is', () => {
    const page = start();
    page.signIn();
    page.tellAll();
    expect(page.held()).toEqual(each([]));
    page.tell('note.delete', { id: 1 });
    page.tell('chat.update', records.chat({ id: 1, peers: [ANN, BEN], r_last_message: null }));
    page.know();
    page.check();
    expect(page.held()).toEqual(each(['1'], { txnote: [] }));
    expect(page.find('chat').getData('demo')[1]).toMatchObject({ r_last_message: null });
    page.tell('completed-challenge.create', records.completedChallenge({ id: 4 }));
    page.tell(
      'meetingproposal.update',
      records.meeting({ id: 1, participants: [BEN], created_by: BEN }),
    );
    expect(page.held()).toMatchObject({ 'completed-challenge': ['1'], 'meeting-proposal': [] });
    const asked = nextTurn();
    page.tell('chat.delete', { id: 1 });
    page.find('chat').push([records.chat({ id: 1, peers: [ANN, BEN] })], 'demo', asked);
    expect(page.held()).toMatchObject({ chat: [] });
    expect(
      page.held(
        'demo',
        open.map(([cache]) => cache),
      ),
    ).toEqual(Object.fromEntries(open.map(([cache]) => [cache, ['3']])));
  });

  it('waits in an event where the attendee may be somebody else', () => {
    const page = start();
    page.signIn();
    page.know();
    page.tellAll('next');
    expect(page.held('next')).toEqual(each([]));
    page.know(BEN, 'next');
    page.check();
    expect(page.held('next')).toMatchObject({ chat: ['1', '2'], pollresponse: ['2'] });
    expect(page.held()).toEqual(each([]));
  });

  it('is a visitor’s only where it was answered in this browser', () => {
    const page = start();
    const anonymous_id = page.get('$txAnonToken').generate();
    page.tellAll();
    page.tell('pollresponse.create', records.pollResponse({ id: 6, person: null, anonymous_id }));
    expect(page.held()).toEqual(each([], { pollresponse: ['6'] }));
  });
});

describe('private records on the device', () => {
  const copy = async (app = 'demo') => {
    const page = start();
    const snapshot = await page.get('$txOfflineCache').load(app);
    const lists = Object.entries(snapshot!).map(([name, list]) => [
      name,
      list.map((record) => String((record as { id: number }).id)),
    ]);
    return each([], Object.fromEntries(lists) as Record<string, string[]>);
  };
  const event = records.app({ url_name: 'demo', privacy: 'public' });
  const points = records.completedChallenge({ id: 4 });
  const mixed: Record<string, object[]> = {
    app: [event],
    ...Object.fromEntries(kinds.map(([cache, , own, others]) => [cache, [own, others]])),
    ...Object.fromEntries(open.map(([cache, record]) => [cache, [record]])),
  };

  it('are the attendee’s own, also where a copy held others’', async () => {
    const page = start();
    page.signIn();
    page.know();
    const held = { ...mixed, 'completed-challenge': [...mixed['completed-challenge']!, points] };
    await page.get('$txOfflineCache').save(held, 'demo');
    await page.load();
    const own = each(['1'], { 'completed-challenge': ['1', '4'] });
    expect(page.held()).toEqual(own);
    await page.get('ResourceCache').saveOffline();
    expect(await copy()).toMatchObject({ ...own, alert: ['3'] });
  });

  it('go with whoever signs out, from events that are not open, too', async () => {
    const page = start();
    const anonymous_id = page.get('$txAnonToken').generate();
    const answer = records.pollResponse({ id: 6, person: null, anonymous_id });
    page.signIn();
    page.know();
    const held = { ...mixed, pollresponse: [...mixed['pollresponse']!, answer] };
    await page.get('$txOfflineCache').save(held, 'demo');
    const closed = { app: [records.app({ url_name: 'closed', privacy: 'private' })] };
    await page.get('$txOfflineCache').save({ ...held, ...closed }, 'closed');
    await page.load();
    page.find('completed-challenge').push(points);
    page.get('$txAuthToken').clear();
    const left = each([], { pollresponse: ['6'] });
    expect(page.held()).toEqual(left);
    await vi.waitFor(async () => expect(await copy()).toMatchObject({ ...left, alert: ['3'] }));
    const forLogin = each([], { app: [String(closed.app[0]!.id)] });
    await vi.waitFor(async () => expect(await copy('closed')).toEqual(forLogin));
  });

  it('leave a device that is full, too', async () => {
    const page = start();
    page.signIn();
    page.know();
    await page.get('$txOfflineCache').save(mixed, 'demo');
    onTestFinished(() => void vi.restoreAllMocks());
    vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore) {
      this.transaction.abort();
      throw new Error('full');
    });
    page.get('$txAuthToken').clear();
    await vi.waitFor(async () => expect(await copy()).toMatchObject(each([], { alert: ['3'] })));
    page.find('app').push({ ...event, name: 'A longer name' }, 'demo');
    await expect(page.get('ResourceCache').saveOffline('demo', true)).rejects.toThrow('full');
    expect(await copy()).toEqual(each([], { app: [String(event.id)] }));
  });

  it('do not wait for the next user', async () => {
    const page = start();
    page.signIn();
    page.know();
    await page.get('$txOfflineCache').save({ ...mixed, 'completed-challenge': [points] }, 'demo');
    page.find('completed-challenge').push(points, 'demo');
    page.signIn('ben');
    await vi.waitFor(async () => expect(await copy()).toMatchObject(each([])));
    expect(page.get('$txAuthToken').getPerson()).toBeUndefined();
    page.know(BEN);
    expect(page.held()).toEqual(each([]));
  });
});

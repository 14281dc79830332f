import { TestBed } from '@angular/core/testing';
import type { ChannelStateChange, InboundMessage } from 'ably';
import { Subject } from 'rxjs';
import { PolyfillService } from '@app/kit';
import { servingFor } from '../loading/throttle';
import { AblyBackEnd, type AblyClient } from './ably';
import { AblyMessagingService } from './ably-messaging.service';
import { connectAfterSleep } from './after-sleep';
import { inBursts } from './bursts';
import { messagesMissed$ } from './missed-messages';

type Listener = (message: InboundMessage) => void;

/** The service's client: its channels hold who listens, and to what. */
function fakeClient(state: string) {
  const listeners: { channel: string; names?: string[]; listener: Listener }[] = [];
  const read = (args: [Listener] | [string[], Listener]) =>
    args.length === 2 ? { names: args[0], listener: args[1] } : { listener: args[0] };
  const joins: ((change: Partial<ChannelStateChange>) => void)[] = [];
  const get = (channel: string) => ({
    on: (_events: string[], listener: (typeof joins)[0]) => void joins.push(listener),
    whenState: () => new Promise<void>((resolve) => joins.push(() => resolve())),
    subscribe: async (...args: [Listener]) => void listeners.push({ channel, ...read(args) }),
    unsubscribe(...args: [Listener]) {
      const { listener } = read(args);
      const index = listeners.findIndex(
        (entry) => entry.channel === channel && entry.listener === listener,
      );
      listeners.splice(index, 1);
    },
  });
  const release = vi.fn();
  const events: Record<string, () => void> = {};
  const listen = (event: string, tell: () => void) => void (events[event] = tell);
  const connection = { state, on: listen, once: listen, whenState: async () => undefined };
  const publish = (channel: string, name: string, data = '{"id":1}') => {
    for (const entry of [...listeners]) {
      const isWanted = entry.channel === channel && (entry.names?.includes(name) ?? true);
      if (isWanted) entry.listener({ name, data } as InboundMessage);
    }
  };
  const client = { channels: { get, release }, connection } as unknown as AblyClient;
  const join = (resumed: boolean) =>
    joins.forEach((tell) => tell({ current: 'attached', resumed }));
  return { client, events, join, listeners, publish, release };
}

const turn = () => new Promise((resolve) => setTimeout(resolve, 5));

beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
});

it('a flood of messages starts a few digests only, and keeps its order', () => {
  vi.useFakeTimers();
  const turns: number[][] = [];
  const current: number[] = [];
  const take = inBursts((message: number) => void current.push(message));
  for (let message = 0; message < 60; message++) {
    take(message);
    vi.advanceTimersByTime(10);
    if (current.length > 0) turns.push(current.splice(0));
  }
  vi.useRealTimers();
  expect(turns.map(({ length }) => length)).toEqual([1, 19, 20, 20]);
  expect(turns.flat()).toEqual(Array.from({ length: 60 }, (_, index) => index));
});

describe('the messages of an event', () => {
  it('reach each of their handlers once, whenever it came', async () => {
    const { client, publish, listeners } = fakeClient('connected');
    const backEnd = new AblyBackEnd({ key: 'k' });
    vi.spyOn(backEnd, 'getClient').mockResolvedValue(client);
    const told: unknown[] = [];
    const handler = (who: string) => (channel: string, record: object) =>
      void told.push([who, channel, record]);
    backEnd.on('session.update', handler('early'));
    const leave = backEnd.on('session.update', handler('gone'));
    expect(backEnd.register('demo')).toBe(backEnd.register('demo'));
    backEnd.on('session.update', handler('late'));
    leave();
    await turn();
    expect(listeners).toHaveLength(1);
    publish('demo', 'session.update');
    publish('demo', 'session.update', 'no record');
    publish('demo', 'session.update', 'null');
    publish('demo', 'session.update', '{"id":1,"app":"lastyear"}');
    publish('demo', 'session.create');
    expect(told).toEqual([]);
    await turn();
    expect(told).toEqual([
      ['early', 'demo', { id: 1, app: 'demo' }],
      ['late', 'demo', { id: 1, app: 'demo' }],
    ]);
  });

  it('may have been missed before the channel was joined, and after a pause', async () => {
    const { client, join } = fakeClient('connected');
    const backEnd = new AblyBackEnd({ key: 'k' });
    vi.spyOn(backEnd, 'getClient').mockResolvedValue(client);
    const missed: string[] = [];
    const following = messagesMissed$.subscribe((channel) => missed.push(channel));
    backEnd.register('demo');
    const joined = vi.fn();
    void backEnd.whenJoined('demo').then(joined);
    await turn();
    expect([missed, joined.mock.calls]).toEqual([[], []]);
    const getLeft = servingFor();
    join(false);
    await turn();
    expect([getLeft(), joined.mock.calls.length]).toEqual([0, 1]);
    join(true);
    expect(missed).toEqual(['demo']);
    join(false);
    expect(missed).toEqual(['demo', 'demo']);
    following.unsubscribe();
  });

  it('cannot be followed without a key', () => {
    expect(() => new AblyBackEnd().register('demo')).toThrow(
      'You tried to subscribe but Ably has not been set up yet.',
    );
  });
});

it('a phone that was locked connects anew, once', () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  onTestFinished(() => void vi.useRealTimers());
  const isVisible$ = new Subject<boolean>();
  const anew = vi.fn();
  addEventListener('offline', anew);
  connectAfterSleep(isVisible$);
  for (const seconds of [10, 20]) {
    isVisible$.next(false);
    vi.setSystemTime(Date.now() + seconds * 1000);
    // The shell tells of it, and the browser too.
    isVisible$.next(true);
    isVisible$.next(true);
  }
  expect(anew).toHaveBeenCalledOnce();
  removeEventListener('offline', anew);
});

describe('the streams of messages', () => {
  function start(state: string) {
    const fake = fakeClient(state);
    const $txAbly = {
      getClient: async () => fake.client,
      isFollowing: (name: string) => name === 'a',
    };
    TestBed.configureTestingModule({
      providers: [{ provide: PolyfillService, useValue: { get: () => $txAbly } }],
    });
    return { ...fake, service: TestBed.inject(AblyMessagingService) };
  }

  it('give what was asked for, of all channels joined by then', async () => {
    const { service, publish, listeners, release } = start('connected');
    expect(() => service.connectToChannel('a')).toThrow('Ably Client has not been initialised.');
    service.initialise().subscribe();
    await turn();
    const seen: unknown[] = [];
    const following = service.getMessageStream(['qanda']).subscribe(({ name }) => seen.push(name));
    service.connectToPublicChannel('a');
    service.connectToPublicChannel('a');
    service.connectToPrivateChannel('b');
    publish('a', 'qanda.create');
    publish('b', 'qanda.delete');
    publish('a', 'qandaquestion.create');
    service.disconnectFromPrivateChannel();
    publish('b', 'qanda.update');
    await turn();
    expect(seen).toEqual(['qanda.create', 'qanda.delete']);
    service.disconnectFromChannel('a');
    // The caches go on following their event over the same connection.
    expect(release.mock.calls).toEqual([['b']]);
    service.connectToPublicChannel('a');
    following.unsubscribe();
    expect(listeners).toEqual([]);
  });

  it('give an event’s own records, also where these do not name it', async () => {
    const { service, publish } = start('connected');
    service.initialise().subscribe();
    await turn();
    const seen: unknown[] = [];
    service.getRecordStream('a', ['note']).subscribe((message) => seen.push(message));
    service.connectToPublicChannel('a');
    service.connectToPublicChannel('b');
    publish('a', 'note.create');
    publish('b', 'note.update');
    publish('a', 'note.update', '{"id":1,"app":"b"}');
    await turn();
    expect(seen).toEqual([{ name: 'note.create', record: { id: 1, app: 'a' } }]);
  });

  it('tell each event that opens whether there is a connection', async () => {
    const { service, events } = start('connecting');
    const outcomes: string[] = [];
    const ask = () => service.initialise().subscribe(() => outcomes.push('connected'));
    ask();
    await turn();
    expect(outcomes).toEqual([]);
    events['connected']!();
    ask();
    expect(outcomes).toEqual(['connected', 'connected']);
  });
});

import { Injectable, inject } from '@angular/core';
import type { InboundMessage } from 'ably';
import { BehaviorSubject, map, mergeMap, Observable, ReplaySubject, switchMap } from 'rxjs';
import { intoPage, PolyfillService, publish } from '@app/kit';
import type { AblyClient } from './ably';
import type { EventRecord } from '../record';
import { inBursts } from './bursts';
import { readMessage } from './realtime';

declare module '@app/kit' {
  interface Services {
    ablyMessagingService: AblyMessagingService;
  }
}

/** Hands out the connection that the caches use too: one is enough for the page. */
@Injectable({ providedIn: 'root' })
export class AblyClientService {
  private readonly older = inject(PolyfillService);

  getAblyClient(): Promise<AblyClient> {
    const client = this.older.get('$txAbly').getClient();
    return client ?? Promise.reject(new Error('Ably has not been set up yet.'));
  }

  /** Leaves a channel, unless the caches follow it over the same connection. */
  release(client: AblyClient, channel: string): void {
    if (!this.older.get('$txAbly').isFollowing(channel)) client.channels.release(channel);
  }
}

/** Its name is the model's, and what happened: "session.update". */
export interface RecordMessage<R> {
  name: string;
  record: R & EventRecord;
}

const EVENTS = ['create', 'update', 'delete'];

/** Joins channels and gives streams of their messages to the screens that follow changes themselves. */
@Injectable({ providedIn: 'root' })
export class AblyMessagingService {
  private readonly clients = inject(AblyClientService);
  private readonly joined = new BehaviorSubject<readonly string[]>([]);
  private client?: AblyClient;
  private outcome?: ReplaySubject<void>;
  private privateChannel?: string;

  /** Tells once when the client is connected; late subscribers too. */
  initialise(): Observable<void> {
    if (!this.outcome) {
      console.log('Initialising Ably');
      const outcome = (this.outcome = new ReplaySubject<void>(1));
      this.clients.getAblyClient().then(
        (client) => this.watch(client, outcome),
        (error: unknown) => {
          this.outcome = undefined;
          outcome.error(error);
        },
      );
    }
    return this.outcome.asObservable();
  }

  channelIsConnected(name: string): boolean {
    return this.joined.value.includes(name);
  }

  connectToChannel(name: string): void {
    console.log('Connecting to Ably channel:', name);
    this.connected();
    if (!this.channelIsConnected(name)) this.joined.next([...this.joined.value, name]);
  }

  disconnectFromChannel(name: string): void {
    console.log('Disconnecting from Ably channel:', name);
    const client = this.connected();
    if (!this.channelIsConnected(name)) return;
    this.joined.next(this.joined.value.filter((other) => other !== name));
    this.clients.release(client, name);
  }

  connectToPublicChannel(name: string): void {
    this.connectToChannel(name);
  }

  connectToPrivateChannel(name: string): void {
    this.connectToChannel(name);
    this.privateChannel = name;
  }

  disconnectFromPrivateChannel(): void {
    if (!this.privateChannel) return;
    this.disconnectFromChannel(this.privateChannel);
    this.privateChannel = undefined;
  }

  /** What an event's own channel tells about records of these models. */
  getRecordStream<R extends object>(
    app: string,
    models: readonly string[],
  ): Observable<RecordMessage<R>> {
    return this.getMessageStream(models, app).pipe(
      mergeMap(({ name = '', data }) => {
        const record = readMessage<R>(app, data);
        return record ? [{ name, record }] : [];
      }),
    );
  }

  /** The raw messages about these models; all messages without names. Of every joined channel, or of one. */
  getMessageStream(models?: readonly string[], only?: string): Observable<InboundMessage> {
    const names = models?.flatMap((model) => EVENTS.map((event) => `${model}.${event}`));
    const messages = this.joined.pipe(
      map((channels) => channels.filter((name) => !only || name === only)),
      switchMap((channels) => this.messagesOf(channels, names)),
    );
    // What waits for the next burst must outlive a change of the channels.
    return new Observable((subscriber) =>
      messages.subscribe(inBursts((message) => subscriber.next(message))),
    );
  }

  private messagesOf(channels: readonly string[], names?: string[]): Observable<InboundMessage> {
    return new Observable((subscriber) => {
      const listener = (message: InboundMessage) => subscriber.next(message);
      const joined = channels.map((name) => this.connected().channels.get(name));
      for (const channel of joined) {
        const subscribed = names ? channel.subscribe(names, listener) : channel.subscribe(listener);
        subscribed.catch((error: unknown) =>
          console.error(`No messages of ${channel.name}.`, error),
        );
      }
      return () => {
        for (const channel of joined) {
          if (names) channel.unsubscribe(names, listener);
          else channel.unsubscribe(listener);
        }
      };
    });
  }

  private connected(): AblyClient {
    if (!this.client) throw new Error('Ably Client has not been initialised.');
    return this.client;
  }

  private watch(client: AblyClient, outcome: ReplaySubject<void>): void {
    const isConnected = intoPage(() => {
      console.log('Ably Client: Succesfully connected!');
      this.client = client;
      outcome.next();
      outcome.complete();
    });
    const { connection } = client;
    // The caches may have had it connect before.
    if (connection.state === 'connected') isConnected();
    else connection.once('connected', isConnected);
    connection.on(
      'failed',
      intoPage(() => {
        const text = `Ably Client: Failed to connect to ably with key: ${client.clientId}`;
        console.error(text);
        outcome.error(text);
      }),
    );
    connection.on('connecting', () => console.log('Ably Client: Attempting to connect...'));
    connection.on('disconnected', () =>
      console.warn(
        'Ably Client: Connection lost, temporarily disconnected. Ably will attempt to reconnect...',
      ),
    );
    connection.on('suspended', () =>
      console.warn('Ably Client: Ably has been disconnected for 2 minutes, connection suspended.'),
    );
  }
}

publish('ablyMessagingService', AblyMessagingService);

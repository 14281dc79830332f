import type { ChannelStateChange, ClientOptions, InboundMessage } from 'ably';
import type { BaseRealtime } from 'ably/modular';
import { Configurable, inject, intoPage, outsidePage } from '@app/kit';
import { BrowserVisibilityService } from '../device/browser-visibility.service';
import { afterFirstScreen } from '../loading/first-screen';
import { forgetAnswers } from '../loading/throttle';
import { inTime } from '../loading/wait';
import { connectAfterSleep } from './after-sleep';
import { inBursts } from './bursts';
import { messagesMissed$ } from './missed-messages';
import { readMessage, type RealtimeBackEnd, type RecordHandler } from './realtime';

declare module '@app/kit' {
  interface Services {
    $txAbly: AblyBackEnd;
    $txAblyProvider: AblyProvider;
  }
}

export type AblyClient = BaseRealtime;

/** A channel that is being followed. */
export interface FollowedChannel {
  readonly name: string;
}

/** How long after a failure the realtime library is asked for again. */
const PAUSE = 5000;

/** How long joining a channel takes at most. Some venues let no realtime connection through. */
const LONGEST_JOINING = 5000;

const NOT_SET_UP = 'You tried to subscribe but Ably has not been set up yet.';

@Configurable('$txAbly')
export class AblyProvider {
  private options?: ClientOptions;

  /** Without it nothing can be followed, and no event opens. */
  initialise(key: string, options: ClientOptions = {}): void {
    this.options = { key, ...options };
  }

  $get(): AblyBackEnd {
    connectAfterSleep(inject(BrowserVisibilityService).isVisible$);
    return new AblyBackEnd(this.options);
  }
}

/** Follows events' channels and hands each message to the handlers of its name. */
export class AblyBackEnd implements RealtimeBackEnd {
  private readonly channels = new Map<string, FollowedChannel>();
  private readonly handlers = new Map<string, RecordHandler[]>();
  private client?: Promise<AblyClient>;
  private readonly tellPage = inBursts(([channel, message]: [string, InboundMessage]) =>
    this.tell(channel, message),
  );

  constructor(private readonly options?: ClientOptions) {}

  register(name: string): FollowedChannel {
    if (!this.options) throw new Error(NOT_SET_UP);
    let channel = this.channels.get(name);
    if (!channel) {
      channel = { name };
      this.channels.set(name, channel);
      void this.follow(name);
    }
    return channel;
  }

  unregister(name: string): void {
    if (!this.options) throw new Error(NOT_SET_UP);
    if (this.channels.delete(name))
      void this.getClient()?.then((client) => client.channels.release(name));
  }

  unregisterAll(): this {
    for (const name of [...this.channels.keys()]) this.unregister(name);
    return this;
  }

  isFollowing(name: string): boolean {
    return this.channels.has(name);
  }

  /** What is read from then on misses no change: it is in the answer, or the channel tells of it. */
  async whenJoined(name: string): Promise<void> {
    const join = async () => {
      const client = await this.getClient();
      if (!client || client.connection.state === 'suspended') return;
      await client.connection.whenState('connected');
      await client.channels.get(name).whenState('attached');
    };
    await inTime(join(), LONGEST_JOINING);
  }

  on(message: string, handler: RecordHandler): () => void {
    this.handlers.set(message, [...(this.handlers.get(message) ?? []), handler]);
    return () => {
      const others = this.handlers.get(message)?.filter((other) => other !== handler);
      this.handlers.set(message, others ?? []);
    };
  }

  /** The one connection of this run. Its library is large: it waits for the first screen. */
  getClient(): Promise<AblyClient> | undefined {
    const { options } = this;
    if (!options) return undefined;
    this.client ??= outsidePage(async () => {
      await afterFirstScreen();
      const { BaseRealtime, FetchRequest, WebSocketTransport } = await loadLibrary();
      return new BaseRealtime({
        // After an outage of some minutes the whole hall would be back, and ask, in the same tenth of a second.
        suspendedRetryTimeout: 15_000 + Math.random() * 30_000,
        ...options,
        // "Back" from another site may show this very page again: a closed connection would stay so.
        closeOnUnload: false,
        plugins: { FetchRequest, WebSocketTransport },
      });
    });
    return this.client;
  }

  getClientId(): undefined {
    return undefined;
  }

  private async follow(name: string): Promise<void> {
    try {
      const client = await this.getClient();
      if (!client || !this.channels.has(name)) return;
      const channel = client.channels.get(name);
      channel.on(['attached', 'update'], this.tellOfGaps(name));
      await channel.subscribe((message) => this.tellPage([name, message]));
    } catch (error) {
      console.error(`The channel ${name} cannot be followed.`, error);
    }
  }

  /** The service keeps messages for a while: whoever was away for longer has missed some. */
  private tellOfGaps(name: string): (change: ChannelStateChange) => void {
    return intoPage(({ current, resumed }: ChannelStateChange) => {
      if (current !== 'attached' || resumed) return;
      forgetAnswers();
      messagesMissed$.next(name);
    });
  }

  /** A handler that throws stops no other. */
  private tell(channel: string, { name, data }: InboundMessage): void {
    const handlers = this.handlers.get(name ?? '');
    if (!handlers?.length) return;
    const record = readMessage(channel, data);
    if (!record) return;
    for (const handler of handlers) {
      try {
        handler(channel, record);
      } catch (error) {
        reportError(error);
      }
    }
  }
}

/** Asks until the library is there: one lost answer must not leave the page without changes until it is opened again. */
async function loadLibrary() {
  for (;;) {
    try {
      return await import('ably/modular');
    } catch {
      await new Promise((resolve) => setTimeout(resolve, PAUSE));
    }
  }
}

import { Configurable, constant, inject, Injectable, later, type ServiceName } from '@app/kit';
import { inEvent, type EventRecord } from '../record';

declare module '@app/kit' {
  interface Services {
    $txRealtime: Realtime;
    $txRealtimeProvider: RealtimeProvider;
    $txRealtimeInterceptor: RealtimeInterceptor;
    TX_REALTIME_ID_HEADER: string;
  }
}

/** Gets a record that changed on a channel; the channel is named by the event's URL name. */
export type RecordHandler = (channel: string, record: object) => void;

/** Reads what a channel tells: nothing when it cannot be read, or names another event than the channel's. */
export function readMessage<R extends object>(
  channel: string,
  data: unknown,
): (R & EventRecord) | undefined {
  let record: Partial<R & EventRecord> | null;
  try {
    record = JSON.parse(data as string) as typeof record;
  } catch {
    return undefined;
  }
  if (!record || typeof record !== 'object') return undefined;
  // Themes may name their event by its number.
  const isOfOther = typeof record.app === 'string' && record.app !== channel;
  return isOfOther ? undefined : (inEvent(record, channel) as R & EventRecord);
}

/** A messaging service behind the facade. */
export interface RealtimeBackEnd {
  register(channel: string): unknown;
  unregister(channel: string): unknown;
  unregisterAll(): unknown;
  /** Gives a function that removes this handler. */
  on(message: string, handler: RecordHandler): () => void;
  getClient(): unknown;
  getClientId(): string | undefined;
}

@Configurable('$txRealtime')
export class RealtimeProvider {
  private readonly backEnds: (ServiceName | (() => RealtimeBackEnd))[] = [];

  /** Adds a back end: a service's name, or a function that makes one with `inject()`. */
  register(backEnd: ServiceName | (() => RealtimeBackEnd)): void {
    this.backEnds.push(backEnd);
  }

  $get(): Realtime {
    const $injector = inject('$injector');
    return new Realtime(
      this.backEnds.map((backEnd) =>
        typeof backEnd === 'string' ? $injector.get<RealtimeBackEnd>(backEnd) : backEnd(),
      ),
    );
  }
}

/** Hands each call to every back end and gives the list of their results. */
export class Realtime {
  constructor(private readonly backEnds: readonly RealtimeBackEnd[]) {}

  register = (channel: string) => this.each('register', channel);
  unregister = (channel: string) => this.each('unregister', channel);
  unregisterAll = () => this.each('unregisterAll');
  on = (message: string, handler: RecordHandler) => this.each('on', message, handler);
  getClient = () => this.each('getClient');
  getClientId = () => this.each('getClientId');

  private each<K extends keyof RealtimeBackEnd>(
    operation: K,
    ...args: Parameters<RealtimeBackEnd[K]>
  ): ReturnType<RealtimeBackEnd[K]>[] {
    return this.backEnds.map((backEnd) => {
      const method = backEnd[operation] as
        ((...args: unknown[]) => ReturnType<RealtimeBackEnd[K]>) | undefined;
      if (!method) throw new Error(`Missing method: ${operation}`);
      return method.apply(backEnd, args);
    });
  }
}

constant('TX_REALTIME_ID_HEADER', 'X-REALTIME-ID');

/** Names this client to the backend; a module that wants it adds it to the request interceptors. */
@Injectable('$txRealtimeInterceptor')
export class RealtimeInterceptor {
  private readonly header = inject('TX_REALTIME_ID_HEADER');
  private readonly realtime = later('$txRealtime');

  request = <T extends { headers?: Record<string, unknown> }>(config: T): T => {
    const id = this.realtime().getClientId()[0];
    if (id) config.headers = { ...config.headers, [this.header]: id };
    return config;
  };
}

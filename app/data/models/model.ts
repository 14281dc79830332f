import type { IPromise } from 'angular';
import { isPlainObject } from 'es-toolkit';
import { inject, provide, type Token } from '@app/kit';
import type { Names, PrivateCache } from '../cache/private-cache';
import type { ResourceCache } from '../cache/resource-cache';
import { inEvent, type EventRecord } from '../record';
import { placeholders } from '../requests/addresses';
import { readEarly } from '../requests/early';
import { listOf } from '../requests/list-of';

export type Params = Record<string, unknown>;

/** What a call gives at once: it is filled when the answer arrives, which `$promise` tells. */
export type Pending<T> = T & { readonly $promise: IPromise<T> };

/** Calls on a record: they send it and copy the answer into it. */
export interface RecordCalls {
  /** Creates the record when it has no id yet, else updates it. */
  $save(params?: Params): IPromise<this>;
  $create(params?: Params): IPromise<this>;
  $update(params?: Params): IPromise<this>;
  $get(params?: Params): IPromise<this>;
  $remove(params?: Params): IPromise<this>;
}

/** A record as the caches hold it: the server's fields, its event and the operations of its class. */
export type Entity<R, M = unknown> = R & EventRecord & M & RecordCalls;

export interface ModelClass<R extends object, M = unknown> {
  new (raw?: Partial<R & EventRecord>): Entity<R, M>;
  readonly cache: ResourceCache<Entity<R, M>>;
  get(params?: Params): Pending<Entity<R, M>>;
  query(params?: Params): Pending<Entity<R, M>[]>;
  save(params: Params, record?: object): Pending<Entity<R, M>>;
  update(params: Params, record?: object): Pending<Entity<R, M>>;
  create(params: Params, record?: object): Pending<Entity<R, M>>;
  remove(params?: Params): Pending<Entity<R, M>>;
}

export interface Action {
  method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  /** When it differs from the record's own path. */
  path?: string;
  isList?: boolean;
  /** What it sends, when that is not the whole record. */
  body?(record: object): object;
  /** Nobody is told when it fails. */
  noToast?: boolean;
}

/** A call of a class's own, declared in `actions`. */
export type ActionCall<T> = (params?: Params, record?: object) => Pending<T>;

const EVENTS = ['create', 'update', 'delete'] as const;

/** Gives the owners of another record of the same event, while that is here. */
export type OwnersOf = (kind: Token<unknown>, id: unknown) => Names | undefined;

export interface ModelOptions<R extends object, M, S> {
  /** Below the API's base; `:name` takes a call's parameter or the record's field of that name. */
  path: string;
  /** The cache's name in bundles and offline snapshots. */
  cache?: string;
  /** The field that tells records apart; "id" when left out. */
  id?: string;
  /** The first word of the realtime messages: the cache's name when left out, false for none. */
  messages?: string | false;
  /** Which messages there are: all three when left out. */
  events?: readonly (typeof EVENTS)[number][];
  /**
   * For a private kind: the people, users or visitors whom a record names as its own. Messages tell every page of
   * everybody's records, and only the attendee's come in. Nothing while that cannot be told.
   */
  owners?: (record: R, ownersOf: OwnersOf) => Names | undefined;
  /** Turns the server's fields into the client's; it also meets records that it turned before. */
  parse?: (record: R) => void;
  /** Parameters that each request carries. */
  always?: Params;
  actions?: Record<string, Action>;
  /** What a record's `$save()` does instead of creating or updating, when that is refused. */
  refuse?: { save?: string; create?: string };
  /** The body of what is created or updated, when it is not the record as it stands. */
  body?: (record: R) => object;
  /** Operations on each record. */
  methods?: () => M & ThisType<Entity<R, M>>;
  /** Operations on the class. */
  statics?: (model: ModelClass<R, M>) => WithoutActions<S>;
}

/** What `actions` declares is made by itself; the rest comes from `statics`. */
type WithoutActions<S> = {
  [K in keyof S as S[K] extends ActionCall<object> ? never : K]: S[K];
};

/** What makes the cache of each declared class. */
const caches: Token<unknown>[] = [];

/**
 * Declares a kind of server record: its requests, its cache and the realtime messages that change it.
 * `inject(Session)` gives the class.
 */
export function model<R extends object, M = unknown, S = unknown>(
  name: string,
  options: ModelOptions<R, M, S>,
): Token<ModelClass<R, M> & S> {
  // The caches are all made at the start, a class only when it is asked for: of some ninety, a first screen needs a dozen.
  const cache = provide(`${name}.cache`, () => {
    const { id, cache: cacheName, messages = cacheName, events = EVENTS, owners } = options;
    const $injector = inject('$injector');
    const ownersIn = (block: string) => (kind: Token<unknown>, id: unknown) =>
      $injector.get<PrivateCache>(`${kind.token}.cache`).getOwners(id, block);
    const toRecord = (raw: object) => {
      const record = new ($injector.get<ModelClass<R, M>>(name))(raw);
      options.parse?.(record);
      return record;
    };
    const names = events.map((event) => [`pusher_${event}`, `${messages}.${event}`]);
    const settings = {
      cacheName,
      idKey: id,
      ...(messages && Object.fromEntries(names)),
    };
    const all = inject('ResourceCache');
    if (!owners) return all.create(toRecord, settings);
    return all.createPrivate(toRecord, {
      ...settings,
      owners: (record, block) => owners(record as R, ownersIn(block)),
    });
  });
  caches.push(cache);
  return provide(name, () => build(options, inject(cache)));
}

/** Makes the cache of every declared class, so that it is there before records arrive. */
export function createAllCaches(): void {
  for (const cache of caches) inject(cache);
}

function build<R extends object, M, S>(
  options: ModelOptions<R, M, S>,
  cache: ResourceCache<Entity<R, M>>,
): ModelClass<R, M> & S {
  const $http = inject('$http');
  const $q = inject('$q');
  const api = inject('TarvixApi');
  const { id = 'id', refuse = {} } = options;
  const { toRecord } = cache;
  const actions: Record<string, Action> = {
    get: { method: 'GET' },
    query: { method: 'GET', isList: true },
    save: { method: 'POST' },
    create: { method: 'POST' },
    update: { method: 'PATCH' },
    remove: { method: 'DELETE' },
    delete: { method: 'DELETE' },
    ...options.actions,
  };

  class Model {
    constructor(raw?: object) {
      Object.assign(this, raw);
    }
  }

  /** Sends a call and gives the answer's body; parameters that the path does not name become query parameters. */
  const send = (action: Action, params: Params, record?: object): IPromise<unknown> => {
    const path = action.path ?? options.path;
    const values = { ...options.always, ...params };
    const inPath = placeholders(path);
    const query = Object.entries(values).filter(([key]) => !inPath.includes(key));
    const hasBody = !!record && action.method !== 'GET' && action.method !== 'DELETE';
    const toBody = action.body ?? (options.body as Action['body']);
    const data = hasBody ? (toBody?.(record) ?? record) : undefined;
    const url = api.url(path, { ...record, ...values });
    const { method, noToast } = action;
    const ask = () =>
      $http({ method, url, data, noToast, params: Object.fromEntries(query) }).then(
        (answer) => answer.data,
      );
    return method === 'GET' && query.length === 0 ? readEarly($q, url, ask) : ask();
  };

  const call = (action: Action, params: Params, record?: object) => {
    const { app } = { ...record, ...params } as Partial<EventRecord>;
    const read = (raw: object) => inEvent(toRecord(raw), app);
    const pending: object = action.isList ? [] : new Model();
    const promise = answer(() => send(action, params, record)).then((data) => {
      if (action.isList) (pending as object[]).push(...listOf(data).map(read));
      else if (isPlainObject(data)) Object.assign(pending, read(data));
      // What answers in the server's place has no records.
      if (action.method === 'GET' && !action.isList && cache.getId(pending) == null) {
        throw new Error('The answer is no record.');
      }
      return pending;
    });
    return withPromise(pending, promise);
  };

  /** A path that is refused fails the call as a failed request does. */
  const answer = <T>(request: () => IPromise<T>): IPromise<T> => {
    try {
      return request();
    } catch (error) {
      return $q.reject(error);
    }
  };

  for (const [name, action] of Object.entries(actions)) {
    define(Model, name, (params: Params = {}, record?: object) => call(action, params, record));
    define(Model.prototype, `$${name}`, function (this: Partial<EventRecord>, params?: Params) {
      return answer(() => send(action, params ?? {}, this)).then((data) => {
        if (isPlainObject(data)) Object.assign(this, inEvent(toRecord(data), this.app));
        return this;
      });
    });
  }
  define(Model.prototype, '$save', function (this: Params, params?: Params) {
    if (refuse.save) throw new Error(refuse.save);
    const isNew = !this[id === 'uuid' ? id : 'id'] && this['id'] !== 0;
    if (isNew && refuse.create) throw new Error(refuse.create);
    return (this as unknown as RecordCalls)[isNew ? '$create' : '$update'](params);
  });
  for (const [name, method] of Object.entries(options.methods?.() ?? {})) {
    define(Model.prototype, name, method);
  }

  define(Model, 'cache', cache);
  const built = Model as unknown as ModelClass<R, M>;
  return Object.assign(built, options.statics?.(built)) as ModelClass<R, M> & S;
}

/** Not enumerable: records stay plain data, which the browser's database takes. */
function define(target: object, name: string, value: unknown): void {
  Object.defineProperty(target, name, { value, configurable: true, writable: true });
}

function withPromise<T extends object>(pending: T, promise: IPromise<T>): Pending<T> {
  define(pending, '$promise', promise);
  // Callers may read only the pending record; a failure is theirs to handle through $promise.
  promise.catch(() => undefined);
  return pending as Pending<T>;
}

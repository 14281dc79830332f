import type { IPromise } from 'angular';
import { defer, map, startWith, Subject, type Observable } from 'rxjs';
import type { Holder } from '../identity/participant.service';
import { LATE, servingFor } from '../loading/throttle';
import type { OfflineStore } from './offline-store';
import type { Realtime } from '../realtime/realtime';
import { inEvent } from '../record';

/** A condition: a record matches when each of these fields holds the very same value. */
export type Condition = Record<string, unknown>;
export type Filter<T> = (record: T) => unknown;

export interface CacheOptions {
  /** The name in bundles and offline snapshots; a cache without one takes no part in them. */
  cacheName?: string;
  idKey?: string;
  /** Names of the realtime messages that change this cache. */
  pusher_create?: string;
  pusher_update?: string;
  pusher_delete?: string;
}

/** What a cache needs of the rest of the data layer. */
export interface Surroundings {
  offline: Pick<OfflineStore, 'getBlock'>;
  realtime: Pick<Realtime, 'on'>;
  /** true: a realtime message changes the event whose channel carried it. */
  usesChannels: boolean;
  /** Has this cache's readers told on a later turn. */
  announce(cache: { tell(): void }): void;
}

type RecordMap<T> = Record<string, T>;

/** The records of one event, with the lists that were asked for since they last changed. */
interface Block<T> {
  records: RecordMap<T>;
  /** What the device held, until somebody asks for it: a first screen needs a few of some ninety lists. */
  unread?: readonly object[];
  all?: readonly T[];
  answers: Map<string, readonly T[]>;
}

/** A list that has come from the server. */
interface List {
  readonly block: string;
  readonly condition: Condition;
  readonly asked: number;
}

/** An answer may be late, but not for so many changes. */
const CHANGES = 1000;

let latest = 0;

/** Rises with each question and each change: who has the higher number knows better. */
export function nextTurn(): number {
  return ++latest;
}

/**
 * Holds the records of one model class, apart for each event ("block"). Screens read it on each digest:
 * equal questions get the very same list until something changes.
 */
export class ResourceCache<T extends object = object> {
  /** Rises by one with each change. */
  _v = 0;

  private readonly idKey = this.options.idKey ?? 'id';
  private readonly blocks = new Map<string, Block<T>>();
  private readonly changes = new Subject<void>();
  /** The turns at which records came or went by themselves, the latest last. */
  private readonly changed = new Map<string, number>();
  /** The latest list of each event and condition. */
  private readonly lists = new Map<string, List>();
  /** The last request for all records, by event. */
  private readonly requests = new Map<string, { list: IPromise<void>; getLeft: () => number }>();

  /** The current event's records: at once, then after each change. A burst of changes tells once. */
  readonly observer: Observable<readonly T[]> = defer(() =>
    this.changes.pipe(
      startWith(undefined),
      map(() => this.query()),
    ),
  );

  constructor(
    /** Turns what came from outside into the record that screens see. */
    readonly toRecord: (raw: object) => T,
    private readonly options: CacheOptions,
    private readonly surroundings: Surroundings,
  ) {
    const { pusher_create, pusher_update, pusher_delete } = options;
    const block = (channel: string) => (surroundings.usesChannels ? channel : this.current());
    const store = (channel: string, record: object) => this.hear(record, block(channel));
    if (pusher_create) surroundings.realtime.on(pusher_create, store);
    if (pusher_update) surroundings.realtime.on(pusher_update, store);
    if (pusher_delete) {
      surroundings.realtime.on(pusher_delete, (channel, record) =>
        this.remove(this.getId(record), block(channel)),
      );
    }
  }

  getName(): string | undefined {
    return this.options.cacheName;
  }

  getId(record: object): unknown {
    return (record as Condition)[this.idKey];
  }

  /** The events of which it has been asked for records, or given some. */
  getBlocks(): string[] {
    return [...this.blocks.keys()];
  }

  getData(block = this.current()): RecordMap<T> {
    return this.block(block).records;
  }

  setData(records: RecordMap<T>): void {
    this.block(this.current()).records = records;
  }

  single(id: unknown): T | undefined {
    return this.block(this.current()).records[id as string];
  }

  query(filter?: Filter<T>): readonly T[];
  query(wanted: Condition | readonly unknown[] | undefined, filter?: Filter<T>): readonly T[];
  query(wanted?: Condition | readonly unknown[] | Filter<T>, filter?: Filter<T>): readonly T[] {
    const block = this.block(this.current());
    if (typeof wanted === 'function') return filtered(block, '', this.query(), wanted as Filter<T>);
    const key = wanted ? keyOf(wanted) : '';
    const matching =
      key === '' || key === NO_CONDITION ? all(block) : this.matching(block, key, wanted!);
    return filter ? filtered(block, key, matching, filter) : matching;
  }

  /**
   * Stores one record or a list; one of the same id is replaced whole. With the turn at which it was asked for, only
   * that of which nothing newer is known.
   */
  push(raw: object | readonly object[], block = this.current(), asked?: number): this {
    const list = [raw].flat() as object[];
    const isNewer = asked ? this.newerThan(asked, block) : () => false;
    this.store(
      list.filter((record) => !isNewer(record)),
      block,
      this.block(block),
    );
    if (!asked && !Array.isArray(raw)) this.outdate(this.getId(raw), block);
    return this.tellChange();
  }

  /** Stores an answer that is on its way, but for records of which something newer comes before. */
  take(answer: IPromise<object | readonly object[]>, block: string): IPromise<void> {
    const asked = nextTurn();
    return answer.then((records) => void this.push(records, block, asked));
  }

  /**
   * Replaces an event's records that match by a list that is on its way. What is saved, deleted or told by a message
   * meanwhile stays so, and so does what a later list has brought.
   */
  replace(
    list: IPromise<readonly object[]>,
    condition: Condition | undefined,
    block: string,
  ): IPromise<void> {
    // All records name their event.
    const { app, ...wanted } = condition ?? {};
    const key = `${block} ${keyOf(wanted)}`;
    const asked = nextTurn();
    const done = list.then((records) => {
      const isNewer = this.newerThan(asked, block);
      const kept = Object.values(this.getData(block)).filter(isNewer);
      const rest = records.filter((record) => !isNewer(record));
      this.clear(condition, block).push([...rest, ...kept], block);
      const before = this.lists.get(key)?.asked ?? 0;
      if (asked > before) this.lists.set(key, { block, condition: wanted, asked });
    });
    if (Object.keys(wanted).length === 0) {
      const request = { list: done, getLeft: servingFor(LATE) };
      const getLeft = servingFor();
      this.requests.set(block, request);
      done.then(
        () => (request.getLeft = getLeft),
        () => (request.getLeft = () => 0),
      );
    }
    return done;
  }

  /** The request for all of an event's records that somebody has just sent, or nothing. */
  getLatest(block: string): IPromise<void> | undefined {
    const request = this.requests.get(block);
    return request && request.getLeft() > 0 ? request.list : undefined;
  }

  /** Replaces an event's records by those that the device held. */
  restore(unread: readonly object[], block = this.current()): this {
    this.blocks.set(block, { ...emptyBlock(), unread });
    return this.tellChange();
  }

  remove(id: unknown, block = this.current()): this {
    if (id == null) throw new Error('No id was specified!');
    delete this.block(block).records[id as string];
    this.outdate(id, block);
    return this.tellChange();
  }

  /** Drops the records that match; all without a condition. */
  clear(condition: Condition = {}, block = this.current()): this {
    const kept = emptyBlock<T>();
    if (Object.keys(condition).length > 0) {
      const { records } = this.block(block);
      for (const id of Object.keys(records)) {
        if (!matches(records[id]!, condition)) kept.records[id] = records[id]!;
      }
    }
    this.blocks.set(block, kept);
    return this.tellChange();
  }

  /** Drops the records that a whole list does not hold, but for those of which something newer is known. */
  keepOnly(list: readonly object[], block: string, asked: number): this {
    const listed = new Set(list.map((record) => String(this.getId(record))));
    const isNewer = this.newerThan(asked, block);
    const all = Object.values(this.getData(block));
    const kept = all.filter((record) => listed.has(String(this.getId(record))) || isNewer(record));
    return kept.length < all.length ? this.clear(undefined, block).push(kept, block) : this;
  }

  /** Stores the answer of a request in the event that was on show when it was asked for. */
  async fromPromise<A extends object>(
    promise: PromiseLike<A> | undefined,
    clearFirst = false,
    block = this.current(),
  ): Promise<A> {
    if (!promise) throw new Error('No promise provided');
    const asked = nextTurn();
    const answer = await promise;
    if (clearFirst) this.clear(undefined, block);
    this.push(answer, block, clearFirst ? undefined : asked);
    return answer;
  }

  /** An event's records without those that are private to others than the holder of this device. */
  withoutOthers<R extends object>(
    records: readonly R[],
    _block: string,
    _holder?: Holder,
  ): readonly R[] {
    return records;
  }

  clearMemoizeCache(): void {
    for (const block of this.blocks.values()) {
      block.all = undefined;
      block.answers.clear();
    }
    this._v++;
  }

  /** Tells the observer's readers on a later turn, once for all changes until then. */
  announce(): void {
    this.surroundings.announce(this);
  }

  /** Tells them now. */
  tell(): void {
    this.changes.next();
  }

  /** What is taken of the device's copy. */
  protected fromDevice(records: readonly object[], _block: string): readonly object[] {
    return records;
  }

  /** Takes what a message tells. */
  protected hear(record: object, block: string): void {
    this.push(record, block);
  }

  /** Nothing while nobody has asked for what the device held. */
  protected getRead(block: string): readonly T[] {
    const { records, unread } = this.blocks.get(block) ?? emptyBlock<T>();
    return unread ? [] : Object.values(records);
  }

  protected current(): string {
    return this.surroundings.offline.getBlock();
  }

  /** What is on its way was asked for before this record came or went. */
  private outdate(id: unknown, block: string): void {
    const key = keyIn(block, id);
    this.changed.delete(key);
    this.changed.set(key, nextTurn());
    const [first] = this.changed.keys();
    if (this.changed.size > CHANGES) this.changed.delete(first!);
  }

  private newerThan(asked: number, block: string): (record: object) => boolean {
    const lists = [...this.lists.values()].filter(
      (list) => list.block === block && list.asked > asked,
    );
    return (record) =>
      (this.changed.get(keyIn(block, this.getId(record))) ?? 0) > asked ||
      lists.some(({ condition }) => matches(record, condition));
  }

  private tellChange(): this {
    this.clearMemoizeCache();
    this.announce();
    return this;
  }

  private block(name: string): Block<T> {
    let block = this.blocks.get(name);
    if (!block) {
      block = emptyBlock();
      this.blocks.set(name, block);
    }
    if (block.unread) this.read(name, block);
    return block;
  }

  private read(name: string, block: Block<T>): void {
    const { unread = [] } = block;
    block.unread = undefined;
    try {
      this.store(this.fromDevice(unread, name), name, block);
    } catch (error) {
      // A former version may have kept it. The list is on its way from the server.
      console.error(error);
    }
  }

  private store(list: readonly object[], event: string, { records: stored }: Block<T>): T[] {
    const records = list.map((raw) => inEvent(this.toRecord(raw), event));
    const nameless = records.filter((record) => this.getId(record) == null).length;
    if (nameless > 0) {
      // Crash reports carry this text: it may tell nothing of what the records hold.
      throw new Error(
        `Cache: ${this.getName()}, Cannot match ID for these items! ${nameless} without "${this.idKey}".`,
      );
    }
    for (const record of records) stored[this.getId(record) as string] = record;
    return records;
  }

  private matching(
    block: Block<T>,
    key: string,
    wanted: Condition | readonly unknown[],
  ): readonly T[] {
    let answer = block.answers.get(key);
    if (!answer) {
      answer = Array.isArray(wanted)
        ? wanted.map((id) => block.records[id as string]!).filter((record) => record !== undefined)
        : all(block).filter((record) => matches(record, wanted as Condition));
      block.answers.set(key, answer);
    }
    return answer;
  }
}

export const keyIn = (block: string, id: unknown) => `${block}/${String(id)}`;

function emptyBlock<T>(): Block<T> {
  return { records: Object.create(null) as RecordMap<T>, answers: new Map() };
}

function all<T>(block: Block<T>): readonly T[] {
  return (block.all ??= Object.values(block.records));
}

/**
 * The filter runs on each call, for it may read more than the record; what is kept is the list, by the
 * places of the records it let through.
 */
function filtered<T>(
  block: Block<T>,
  key: string,
  from: readonly T[],
  filter: Filter<T>,
): readonly T[] {
  const answer: T[] = [];
  let places = 0;
  for (let place = 0; place < from.length; place++) {
    if (!filter(from[place]!)) continue;
    answer.push(from[place]!);
    places = (Math.imul(places, 31) + place + 1) | 0;
  }
  const filterKey = `${key}|${answer.length},${places}`;
  const known = block.answers.get(filterKey);
  if (known?.every((record, index) => record === answer[index])) return known;
  block.answers.set(filterKey, answer);
  return answer;
}

function matches(record: object, condition: Condition): boolean {
  for (const key in condition) {
    if (!isSame((record as Condition)[key], condition[key])) return false;
  }
  return true;
}

function isSame(value: unknown, wanted: unknown): boolean {
  if (value === wanted) return true;
  return wanted instanceof Date && value instanceof Date && +value === +wanted;
}

const NO_CONDITION = '{}';

/** Unlike questions have unlike keys: texts carry their length, so that none can pass for two. */
function keyOf(value: unknown): string {
  if (typeof value === 'string') return `${value.length}:${value}`;
  if (typeof value !== 'object' || value === null) return String(value);
  if (value instanceof Date) return `date ${value.getTime()}`;
  if (Array.isArray(value)) return `[${value.map(keyOf).join()}]`;
  const keys = Object.keys(value);
  if (keys.length > 1) keys.sort();
  let text = '{';
  for (const key of keys) text += `${keyOf(key)}=${keyOf((value as Condition)[key])},`;
  return `${text}}`;
}

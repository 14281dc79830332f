import { Subject } from 'rxjs';
import { Configurable, inject, intoPage, later } from '@app/kit';
import { personSet$ } from '../identity/login-record';
import { ParticipantService, type Holder } from '../identity/participant.service';
import { PrivateCache, type PrivateOptions } from './private-cache';
import { ResourceCache, type CacheOptions, type Surroundings } from './resource-cache';
import { inTime } from '../loading/wait';
import type { Snapshot } from './offline-store';

declare module '@app/kit' {
  interface Services {
    ResourceCache: ResourceCaches;
    ResourceCacheProvider: ResourceCacheProvider;
  }
}

@Configurable('ResourceCache')
export class ResourceCacheProvider {
  private usesChannels = false;

  /** A realtime message then changes the event whose channel carried it, whichever is on show. */
  useChannelCaches(): void {
    this.usesChannels = true;
  }

  $get(): ResourceCaches {
    return new ResourceCaches(this.usesChannels);
  }
}

/** What every visitor of an event gets, by cache: its login needs these, also without the network. */
const FOR_VISITORS: readonly unknown[] = ['app', 'apptheme', 'applimitations'];

/** How long a start waits for the device's copy of an event. */
const LONGEST_READING = 2000;

/** To write a long list holds a phone up, and a hall changes some record in it each second: the list then rests. */
const LONG = 200;
/** For so many milliseconds a record: ten thousand people for a quarter of an hour. */
const REST = 100;

/** What could not be written is tried again after so long: a full device would be held up for nothing. */
const REST_WHEN_FULL = 300_000;

/** A list as the device has it. */
interface Saved {
  /** The cache's own, `HIDDEN` or `LOST`. */
  version: number;
  restsUntil: number;
}

/** Of a list that the device keeps empty. */
const HIDDEN = -1;
/** Of one that could not be written. */
const LOST = -2;

/** All caches of this run, in the order in which they were made. */
export class ResourceCaches {
  private readonly offline = inject('$txOfflineCache');
  private readonly surroundings: Surroundings;
  private readonly participants = later(ParticipantService);
  private readonly caches: ResourceCache[] = [];
  /** The caches whose records belong to one attendee, or to a few. */
  private readonly privates: PrivateCache[] = [];
  private readonly changed = new Set<{ tell(): void }>();
  /** Tells that records of any kind have changed: once for a burst. */
  readonly changes$ = new Subject<void>();
  /** The lists that the device has, by event and name. */
  private readonly saved = new Map<string, Saved>();
  /** Events whose copy is still being read: nothing may take its place on the device. */
  private readonly reading = new Set<string>();
  private signOuts = 0;

  constructor(usesChannels: boolean) {
    const $rootScope = inject('$rootScope');
    const announce = (cache: { tell(): void }) => {
      // Within the digest that brought the records, if there is one: they cause no further digest.
      if (this.changed.size === 0) $rootScope.$evalAsync(this.tellChanges);
      this.changed.add(cache);
    };
    const realtime = inject('$txRealtime');
    this.surroundings = { offline: this.offline, realtime, usesChannels, announce };
    personSet$.subscribe(() => this.followHolder());
  }

  /** All caches at once. */
  private readonly tellChanges = intoPage(() => {
    // What a message told of may belong to a record that has come only now.
    for (const cache of this.privates) cache.takeWaiting();
    const caches = [...this.changed];
    this.changed.clear();
    for (const cache of caches) cache.tell();
    this.changes$.next();
  });

  create<T extends object>(toRecord: (raw: object) => T, options: CacheOptions): ResourceCache<T> {
    const cache = new ResourceCache(toRecord, options, this.surroundings);
    this.caches.push(cache as unknown as ResourceCache);
    return cache;
  }

  createPrivate<T extends object>(
    toRecord: (raw: object) => T,
    options: Omit<PrivateOptions, 'getHolder'>,
  ): ResourceCache<T> {
    const getHolder = (block: string) => this.participants().getHolder(block);
    const cache = new PrivateCache(toRecord, { ...options, getHolder }, this.surroundings);
    this.caches.push(cache as unknown as ResourceCache);
    this.privates.push(cache as unknown as PrivateCache);
    return cache;
  }

  getCaches(): readonly ResourceCache[] {
    return this.caches;
  }

  clear_all(block = this.offline.getBlock()): void {
    for (const cache of this.caches) cache.clear(undefined, block);
  }

  /** Has every cache's observer tell what is on show now, after another event was chosen. */
  announceAll(): void {
    for (const cache of this.caches) cache.announce();
  }

  /**
   * Writes those of an event's lists to the device that have changed since the last time, or only what every visitor
   * gets: then the device keeps nothing of the others.
   */
  async saveOffline(block = this.offline.getBlock(), forVisitors = false): Promise<void> {
    if (this.reading.has(block)) return;
    const now = performance.now();
    const writing: Promise<void>[] = [];
    for (const cache of this.caches) {
      const name = cache.getName();
      if (!name) continue;
      const isHidden = forVisitors && !FOR_VISITORS.includes(name);
      const version = isHidden ? HIDDEN : cache._v;
      const key = `${block}/${name}`;
      const saved = this.saved.get(key);
      if (saved?.version === version || (saved && now < saved.restsUntil && !isHidden)) continue;
      const records = isHidden ? [] : Object.values(cache.getData(block));
      const rest = records.length > LONG ? records.length * REST : 0;
      const written = { version, restsUntil: now + rest };
      this.saved.set(key, written);
      // An answer may still come after somebody has signed out.
      const list = cache.withoutOthers(records, block);
      // By itself: one that cannot be written keeps no other from it.
      const save = this.offline.save({ [name]: list }, block).catch((error: unknown) => {
        written.version = LOST;
        written.restsUntil += REST_WHEN_FULL;
        throw error;
      });
      writing.push(save);
    }
    await Promise.all(writing);
  }

  /** Replaces an event's records by those that the device holds. Those that come late only fill what is empty. */
  async loadOffline(block = this.offline.getBlock()): Promise<void> {
    const { signOuts } = this;
    let isLate = false;
    const read = async () => {
      const held = (await this.offline.load(block)) ?? {};
      const snapshot = signOuts === this.signOuts ? held : this.withoutPrivate(held, block);
      for (const [name, records] of Object.entries(snapshot)) {
        const cache = this.find(name);
        const isNewer = isLate && cache && Object.keys(cache.getData(block)).length > 0;
        if (!isNewer) cache?.restore(records as object[], block);
      }
    };
    this.clear_all(block);
    this.reading.add(block);
    await inTime(
      read().finally(() => this.reading.delete(block)),
      LONGEST_READING,
    );
    isLate = true;
  }

  /**
   * After a sign-out, here and on the device: leaves of events that are not public what every visitor gets, and of the
   * others all but private records.
   */
  async forgetPrivate(): Promise<void> {
    this.signOuts++;
    this.followHolder(this.participants().getVisitor());
    const events = this.find('app');
    for (const block of events?.getBlocks() ?? []) {
      if (isPublic(Object.values(events!.getData(block)), block)) continue;
      for (const cache of this.caches) {
        if (!FOR_VISITORS.includes(cache.getName())) cache.clear(undefined, block);
      }
    }
    await this.offline.keepOnly((snapshot, block) => this.withoutPrivate(snapshot, block));
  }

  clearOffline(): Promise<void> {
    this.saved.clear();
    return this.offline.clear();
  }

  private find(name: string): ResourceCache | undefined {
    return this.caches.find((cache) => cache.getName() === name);
  }

  private followHolder(holder?: Holder): void {
    for (const cache of this.privates) cache.followHolder(holder);
  }

  private withoutPrivate(snapshot: Snapshot, block: string): Snapshot {
    // Somebody else may have signed in by now.
    const visitor = this.participants().getVisitor();
    const isOpen = isPublic(snapshot['app'], block);
    const lists = Object.entries(snapshot).filter(
      ([name]) => isOpen || FOR_VISITORS.includes(name),
    );
    return Object.fromEntries(
      lists.map(([name, records]) => [
        name,
        this.find(name)?.withoutOthers(records as object[], block, visitor) ?? records,
      ]),
    );
  }
}

function isPublic(events: readonly unknown[] = [], name: string): boolean {
  const event = (events as { url_name: string; privacy: string }[]).find(
    ({ url_name }) => url_name === name,
  );
  return event?.privacy === 'public';
}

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

/** After an event was saved, the device rests from it for so many times as long as that took. */
const REST = 20;

/** And for such a part of the time that the page has been open: a hall that talks all day changes some record each second. */
const REST_OF_RUN = 1 / 20;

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
  /** What was last saved, by event: the sum of the versions then. */
  private readonly saved = new Map<string, number>();
  private restsUntil = 0;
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
   * Writes an event's records to the device, or only what every visitor gets. Does nothing while they are the
   * ones already there, or when the last time is too near for its length: writing thousands of records holds a
   * phone up. `isLast`: the page may not come back.
   */
  async saveOffline(
    block = this.offline.getBlock(),
    forVisitors = false,
    isLast = false,
  ): Promise<void> {
    const version = this.caches.reduce((sum, cache) => sum + cache._v, 0);
    const start = performance.now();
    const isSaved = this.saved.get(block) === version;
    const isResting = !isLast && start < this.restsUntil;
    if (isSaved || isResting || this.reading.has(block)) return;
    const snapshot: Snapshot = {};
    for (const cache of this.caches) {
      const name = cache.getName();
      if (!name || (forVisitors && !FOR_VISITORS.includes(name))) continue;
      // An answer may still come after somebody has signed out.
      snapshot[name] = cache.withoutOthers(Object.values(cache.getData(block)), block);
    }
    await this.offline.save(snapshot, block);
    this.saved.set(block, version);
    const now = performance.now();
    this.restsUntil = now + Math.max((now - start) * REST, now * REST_OF_RUN);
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
    await this.offline.change((snapshot, block) => this.withoutPrivate(snapshot, block));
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

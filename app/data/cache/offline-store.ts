import { clear, createStore, get, keys, set, update } from 'idb-keyval';
import { constant, Injectable, inject } from '@app/kit';
import { CACHE_NAME, deviceCopy } from '../environment/constants';
import { takeEarly } from '../requests/early';

declare module '@app/kit' {
  interface Services {
    $txOfflineCache: OfflineStore;
    TX_CACHE_NAME: string;
  }
}

/** An event's records by cache name, as plain data. */
export type Snapshot = Record<string, readonly unknown[]>;

constant('TX_CACHE_NAME', CACHE_NAME);

/** Keeps one snapshot an event, so that an event that was opened before starts without the network. */
@Injectable('$txOfflineCache')
export class OfflineStore {
  private readonly name = inject('TX_CACHE_NAME');
  private readonly store = createStore(this.name, this.name);
  private block = 'default';

  /** Chooses the block (an event's URL name) that all caches read and write from now on. */
  setBlock(name: string): this {
    this.block = name;
    return this;
  }

  getBlock(): string {
    return this.block;
  }

  load(block = this.block): Promise<Snapshot | undefined> {
    return takeEarly(deviceCopy(block), () => get<Snapshot>(block, this.store));
  }

  save(snapshot: Snapshot, block = this.block): Promise<void> {
    return set(block, snapshot, this.store);
  }

  /** Changes what is there of each event, one after the other. */
  async change(change: (snapshot: Snapshot, block: string) => Snapshot): Promise<void> {
    for (const block of await keys<string>(this.store)) {
      await update<Snapshot>(block, (snapshot) => change(snapshot ?? {}, block), this.store);
    }
  }

  /** Empties the store: every event. */
  clear(): Promise<void> {
    return clear(this.store);
  }
}

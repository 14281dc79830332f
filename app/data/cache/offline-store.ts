import { clear, createStore, keys, promisifyRequest } from 'idb-keyval';
import { constant, Injectable, inject } from '@app/kit';
import { CACHE_NAME, deviceCopy } from '../environment/constants';
import { takeEarly } from '../requests/early';
import { readCopy, type Snapshot } from './device-copy';

export type { Snapshot };

declare module '@app/kit' {
  interface Services {
    $txOfflineCache: OfflineStore;
    TX_CACHE_NAME: string;
  }
}

constant('TX_CACHE_NAME', CACHE_NAME);

/** Keeps the lists of each event, so that one that was opened before starts without the network. */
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
    return takeEarly(deviceCopy(block), () =>
      this.store('readonly', (store) => readCopy(store, block)),
    );
  }

  /** Other lists of the event stay as they are. */
  save(lists: Snapshot, block = this.block): Promise<void> {
    return this.store('readwrite', (store) => write(store, lists, block));
  }

  /** Leaves of each event what `choose` gives. Without room to write the rest of a list, all of it goes. */
  async keepOnly(choose: (snapshot: Snapshot, block: string) => Snapshot): Promise<void> {
    const events = new Set(
      (await keys<string | string[]>(this.store)).map((key) => [key].flat()[0]!),
    );
    const rewrite = (block: string, hasRoom: boolean) =>
      this.store('readwrite', async (store) => {
        const held = (await readCopy(store, block)) ?? {};
        const kept = choose(held, block);
        const lists: Snapshot = {};
        for (const [name, records] of Object.entries(held)) {
          if (hasRoom) lists[name] = kept[name] ?? [];
          else if (kept[name]?.length !== records.length) lists[name] = [];
        }
        await write(store, lists, block);
      });
    // The browser takes one after the other, also where one fails.
    await Promise.all(
      [...events].map((block) => rewrite(block, true).catch(() => rewrite(block, false))),
    );
  }

  /** Empties the store: every event. */
  clear(): Promise<void> {
    return clear(this.store);
  }
}

function write(store: IDBObjectStore, lists: Snapshot, block: string): Promise<void> {
  for (const [name, records] of Object.entries(lists)) {
    // A device that is full takes nothing, not even an empty list.
    if (records.length > 0) store.put(records, [block, name]);
    else store.delete([block, name]);
  }
  store.delete(block);
  // A phone that is put away may run no more of the page, which a transaction would wait for.
  store.transaction.commit();
  return promisifyRequest(store.transaction);
}

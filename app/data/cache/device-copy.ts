/** An event's records by cache name, as plain data. */
export type Snapshot = Record<string, readonly unknown[]>;

/** All lists of an event: each has a record of its own, so that one new vote has only the votes written. */
export const listsOf = (event: string) => IDBKeyRange.bound([event], [event, []]);

/** What the device holds of an event; nothing for one that was never opened. */
export async function readCopy(
  store: IDBObjectStore,
  event: string,
): Promise<Snapshot | undefined> {
  const [whole, keys, lists] = await Promise.all([
    // Former versions of the page kept all lists in one record.
    done<Snapshot | undefined>(store.get(event)),
    done(store.getAllKeys(listsOf(event))),
    done(store.getAll(listsOf(event)) as IDBRequest<Snapshot[string][]>),
  ]);
  if (keys.length === 0) return whole;
  return Object.fromEntries(keys.map((key, index) => [(key as string[])[1], lists[index]!]));
}

export function done<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error ?? new Error('The device gives no copy.'));
  });
}

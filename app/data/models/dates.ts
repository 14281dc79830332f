/** A record whose named fields are dates in the client and texts on the wire. */
export type WithDates<R, K extends keyof R> = Omit<R, K> & Record<K, Date>;

/** For `parse`: turns these fields into dates. A missing one becomes an invalid date, never 1970. */
export function dates<K extends string>(...fields: K[]) {
  return (record: Partial<Record<K, unknown>>): void => {
    for (const field of fields) record[field] = new Date((record[field] ?? NaN) as Date);
  };
}

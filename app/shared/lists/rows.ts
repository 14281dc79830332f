/** Up to so many rows all stay in the page, where the browser's own search finds them. */
export const ALL = 300;
/** Of a longer list, at most so many rows are in the page. */
export const MOST = 100;
/** How many rows are drawn, or taken out one by one, without a wait that people notice. */
export const BATCH = 30;

export type RowKey = string | number;

/** A row in the page, by the index of its item; or, in pixels, the room of rows that are not drawn. */
export type Part = { index: number } | { room: number };

const given = new WeakMap<object, RowKey>();
let last = 0;

/** Records are told apart by their id, which they keep when they change; headings and the like by themselves. */
export function keyOf(item: object): RowKey {
  const { id } = item as { id?: unknown };
  if (typeof id === 'number' || typeof id === 'string') return id;
  let key = given.get(item);
  if (!key) given.set(item, (key = `row ${++last}`));
  return key;
}

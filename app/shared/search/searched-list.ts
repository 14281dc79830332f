import { derived } from '@app/kit';
import { keptSearch } from './kept-search';
import { searchOver, type Texts } from './search-text';

export interface SearchedList<T extends object = object> {
  /** What is typed. */
  text: string;
  /** The records that are searched. */
  all(): readonly T[];
  found(): readonly T[];
}

/**
 * Records with a search over them, for `<tx-searched-list>` or a list of one's own:
 *
 *   readonly list = searchedList(() => this.getBoards(), ({ name }) => [name]);
 *
 * Where the texts come from other records too, the last argument names these, as for `derived()`.
 */
export function searchedList<T extends object>(
  all: () => readonly T[],
  textsOf: (record: T) => Texts,
  others: () => unknown[] = () => [],
): SearchedList<T> {
  const searched = derived(others, () => searchOver(textsOf));
  const found = derived(
    () => [all(), searched(), list.text],
    (records, isFound, text): readonly T[] => records.filter(isFound(text)),
  );
  const list: SearchedList<T> = Object.assign(keptSearch(), { all, found });
  return list;
}

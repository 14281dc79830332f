import type { RecordScreen } from '@app/shell/links/record-screens';
import type { Module, ModuleType } from '@app/shell/modules/modules.models';
import type { Texts } from './search-text';

/** A field, or a function that gives what else of a record is searched. */
export type SearchKey<T> = (keyof T & string) | ((item: T) => string | Texts);

/** What the search over an event knows of a type of modules. */
export interface SearchSource<T extends { id: number }> {
  keys: readonly SearchKey<T>[];
  /** The cached records of a module; nothing when it is not known which they are. */
  items(module: Module): readonly T[] | undefined;
  title(item: T): string;
  /** Tells records of the same title apart. */
  detail?(item: T): string | null | undefined;
  /** Where a result leads: the screen of such records, or what else happens. */
  open: RecordScreen | ((item: T) => void);
}

/** As the search holds them: each source only gets its own records back. */
export type AnySearchSource = SearchSource<{ id: number }>;

export const searchSources = new Map<ModuleType, () => AnySearchSource>();

/** Each feature has its records found: `create` may use `inject()`. */
export function searchIn<T extends { id: number }>(
  type: ModuleType,
  create: () => SearchSource<T>,
): void {
  searchSources.set(type, create as unknown as () => AnySearchSource);
}

import { auditTime, map, of, startWith, type Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import { ModuleService } from '@app/shell/modules/module.service';
import type { Module, ModuleType } from '@app/shell/modules/modules.models';
import { searchSources, type AnySearchSource, type SearchKey } from './search-sources';
import { searchOver, withoutMarkup } from './search-text';

type Item = { id: number };

export interface SearchIndexEntry {
  module: Module;
  items?: readonly Item[];
  keys: readonly SearchKey<Item>[];
}

/** What was found in a module. */
export interface SearchResult {
  module: Module;
  items: readonly Item[];
}

/** How often an open search looks through records that go on arriving. */
const PAUSE = 500;

/** Finds a text in the cached records of an event. */
@Injectable()
export class SearchService {
  private readonly caches = inject('ResourceCache');
  private readonly modules = inject(ModuleService);
  private readonly sources = new Map<ModuleType, AnySearchSource>();

  constructor() {
    for (const [type, create] of searchSources) this.sources.set(type, create());
  }

  isModuleSearchable({ type }: Pick<Module, 'type'>): boolean {
    return this.sources.has(type);
  }

  getSource({ type }: Pick<Module, 'type'>): AnySearchSource | undefined {
    return this.sources.get(type);
  }

  getSearchKeys(module: Module): readonly SearchKey<Item>[] | undefined {
    const source = this.getSource(module);
    if (!source) console.warn('Could not resolve keys for:', module.type);
    return source?.keys;
  }

  getData(module: Module): readonly Item[] | undefined {
    const source = this.getSource(module);
    if (!source) console.warn('Could not resolve data for:', module.type);
    return source?.items(module);
  }

  /** What is there now, and again when more has arrived: a search may come before the event's lists. */
  build(appUrl: string): Observable<SearchIndexEntry[]> {
    return this.caches.changes$.pipe(
      auditTime(PAUSE),
      startWith(undefined),
      map(() =>
        this.modules
          .getModulesForApp(appUrl)
          .filter((module) => module.is_visible && this.isModuleSearchable(module))
          .map((module) => ({
            module,
            items: this.getData(module),
            keys: this.getSearchKeys(module)!,
          })),
      ),
    );
  }

  search(index: readonly SearchIndexEntry[], text: string): Observable<SearchResult[]> {
    if (!text.trim()) return of([]);
    const results = index.map(({ module, items = [], keys }) => {
      const isFound = searchOver((item: Item) => keys.flatMap((key) => textsOf(item, key)));
      return { module, items: items.filter(isFound(text)) };
    });
    return of(results.filter(({ items }) => items.length > 0));
  }
}

function textsOf(item: Item, key: SearchKey<Item>): string[] {
  const found: unknown = typeof key === 'function' ? key(item) : item[key];
  return [found]
    .flat()
    .filter((text) => typeof text === 'string')
    .map(withoutMarkup);
}

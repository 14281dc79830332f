import { Component, inject } from '@app/kit';
import { SearchService, type SearchResult } from '../search.service';
import type { AnySearchSource } from '../search-sources';
import template from './search-results-section.component.html';

/** How many records show until the attendee asks for all. */
export const DEFAULT_LIMIT = 5;

/** Under this name the screen remembers the modules of which all shows. */
export const WHOLE = 'whole';

type Item = SearchResult['items'][number];

/** What was found in one module. */
@Component({ selector: 'txSearchResultsSection', inputs: { result: '<' }, template })
export class SearchResultsSectionComponent {
  result!: SearchResult;
  rows: { item: Item; title: string; detail?: string | null }[] = [];
  private readonly $state = inject('$state');
  private readonly navigation = inject('$txNavigation');
  private readonly search = inject(SearchService);
  private source!: AnySearchSource;

  $onChanges(): void {
    const { items, module } = this.result;
    this.source = this.search.getSource(module)!;
    this.show(this.getWhole().includes(module.id) ? items : items.slice(0, DEFAULT_LIMIT));
  }

  getItems(): Item[] {
    return this.rows.map(({ item }) => item);
  }

  hasMore(): boolean {
    return this.rows.length < this.result.items.length;
  }

  onClickShowMore(): void {
    this.navigation.setData(WHOLE, [...this.getWhole(), this.result.module.id]);
    this.show(this.result.items);
  }

  onClick(item: Item): void {
    const { open } = this.source;
    if (typeof open === 'function') return open(item);
    const [state, param] = open;
    void this.$state.go(state, { [param]: item.id });
  }

  private getWhole(): readonly number[] {
    return (this.navigation.getData(WHOLE) as number[] | undefined) ?? [];
  }

  private show(items: readonly Item[]): void {
    this.rows = items.map((item) => ({
      item,
      title: this.source.title(item),
      detail: this.source.detail?.(item),
    }));
  }
}

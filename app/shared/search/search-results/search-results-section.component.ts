import { h, type VNode } from 'snabbdom';
import { Component, inject } from '@app/kit';
import '@app/shared/lists/long-list.component';
import { SearchService, type SearchResult } from '../search.service';
import type { AnySearchSource } from '../search-sources';
import template from './search-results-section.component.html';

/** How many records show until the attendee asks for all. */
export const DEFAULT_LIMIT = 5;

/** Under this name the screen remembers the modules of which all shows. */
export const WHOLE = 'whole';

type Item = SearchResult['items'][number];

/** Stands in the last row while there are more records to show. */
const MORE = {};

/** What was found in one module. */
@Component({ selector: 'txSearchResultsSection', inputs: { result: '<' }, template })
export class SearchResultsSectionComponent {
  result!: SearchResult;
  rows: readonly object[] = [];
  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly navigation = inject('$txNavigation');
  private readonly search = inject(SearchService);
  private source!: AnySearchSource;

  $onChanges(): void {
    const { items, module } = this.result;
    this.source = this.search.getSource(module)!;
    const showsAll = items.length <= DEFAULT_LIMIT || this.getWhole().includes(module.id);
    this.rows = showsAll ? items : [...items.slice(0, DEFAULT_LIMIT), MORE];
  }

  readonly row = (item: object): VNode => {
    if (item === MORE)
      return button('more', this.$translate.instant('FEED_POST_SHOW_MORE_COMMENTS'));
    const detail = this.source.detail?.(item as Item);
    const content = [
      h('bdi', this.source.title(item as Item)),
      detail ? h('small.tx-soft', [h('bdi', detail)]) : undefined,
    ];
    return button('', [h('span.is-wide', content)]);
  };

  onTap(item: object): void {
    if (item === MORE) this.showAll();
    else this.open(item as Item);
  }

  private showAll(): void {
    this.navigation.setData(WHOLE, [...this.getWhole(), this.result.module.id]);
    this.rows = this.result.items;
  }

  private getWhole(): readonly number[] {
    return (this.navigation.getData(WHOLE) as number[] | undefined) ?? [];
  }

  private open(item: Item): void {
    const { open } = this.source;
    if (typeof open === 'function') return open(item);
    const [state, param] = open;
    void this.$state.go(state, { [param]: item.id });
  }
}

function button(name: string, content: string | VNode[]): VNode {
  return h('li', [
    h('button', { attrs: { type: 'button', class: `tx-row ${name}` } }, content as VNode[]),
  ]);
}

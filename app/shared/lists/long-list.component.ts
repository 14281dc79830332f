import type { VNode } from 'snabbdom';
import { Component, inject } from '@app/kit';
import { NearRows } from './near-rows';

/**
 * A list of any length, of light nodes: sessions, people, companies.
 *
 *   <tx-long-list items="$ctrl.found()" row="$ctrl.row" on-tap="$ctrl.open(item)" look="tx-list"></tx-long-list>
 *
 * `row` makes an `li` of an item (snabbdom, with attributes and styles). A row is built again when its item or `row`
 * is another one than before: give a new function when something else changed that rows are drawn from, and return
 * `thunk()`, so that those which stay as they are cost nothing.
 *
 * `on-tap` gets `item` and `event`: one listener serves all rows. Where a row is or holds a link, "open in a new tab"
 * stays the browser's, unless the link has a `target`.
 *
 * Items are told apart by their `id`; headings need none. `look` names the list's own classes: a CSS grid shows
 * several cards in a row, as many as its style says, all equally high. Rows lie at one distance from each other: what
 * needs more, takes padding. `row-height`, the usual one in pixels, tells how many rows the first frame needs (in a
 * grid, divide it by the cards that a phone shows in a row).
 */
@Component({
  selector: 'txLongList',
  inputs: { items: '<', row: '<', onTap: '&?', look: '@?', rowHeight: '<?' },
  style: 'tx-long-list { display: block; list-style: none; }',
})
export class LongListComponent<T extends object> {
  items?: readonly T[];
  row!: (item: T) => VNode;
  onTap?: (locals: { item: T; event: MouseEvent }) => void;
  look?: string;
  rowHeight?: number;

  private readonly host = inject('$element')[0]!;
  private readonly history = inject('$txNavigation');
  private rows?: NearRows<T>;

  $onInit(): void {
    const { host, look, rowHeight } = this;
    this.rows = new NearRows({
      host,
      look,
      rowHeight,
      isLight: true,
      place: this.history.getData(),
    });
    host.addEventListener('click', (event) => this.onClick(event));
    this.$onChanges();
  }

  $onChanges(): void {
    this.rows?.show(this.items ?? [], this.row);
  }

  $onDestroy(): void {
    this.rows?.end();
  }

  private onClick(event: MouseEvent): void {
    const target = event.target as Element;
    const item = this.rows!.itemAt(target);
    if (!item || !this.onTap) return;
    const isNewTab = event.ctrlKey || event.metaKey || event.shiftKey;
    if (isNewTab && !target.closest('button, a[target]')) return;
    if (target.closest('a')) event.preventDefault();
    this.onTap({ item, event });
  }
}

import type { IScope } from 'angular';
import { h, type VNode } from 'snabbdom';
import { Component, inject, intoPage } from '@app/kit';
import { NearRows } from './near-rows';
import { RowWindow } from './row-window';

interface Content<T> {
  content: JQLite;
  scope: IScope & { item: T };
}

/**
 * A list of any length whose rows hold elements: questions, messages, comments.
 *
 *   <tx-long-rows items="$ctrl.messages()" from-end="true">
 *     <tx-chat-message message="item"></tx-chat-message>
 *   </tx-long-rows>
 *
 * What stands inside is drawn for each `item` near the screen, in an `li`. A row keeps its elements while an item of
 * that `id` is in the list, also when its record is replaced; one that is scrolled away loses them, so what has been
 * typed there belongs into the record or the screen. Heights may change at any time.
 *
 * With `from-end` the list begins at its end and stays there while new items come; who has scrolled up keeps their
 * place, also when older items are put before. `look` and `row-height` are those of `tx-long-list`.
 */
@Component({
  selector: 'txLongRows',
  inputs: { items: '<', fromEnd: '<?', look: '@?', rowHeight: '<?' },
  transclude: true,
  style: 'tx-long-rows { display: block; list-style: none; }',
})
export class LongRowsComponent<T extends object> {
  items?: readonly T[];
  fromEnd?: boolean;
  look?: string;
  rowHeight?: number;

  private readonly $transclude = inject('$transclude');
  private readonly history = inject('$txNavigation');
  private readonly host = inject('$element')[0]!;
  private readonly contents = new WeakMap<Node, Content<T>>();
  private rows?: NearRows<T>;

  $onInit(): void {
    const { fromEnd, host, look, rowHeight } = this;
    const place = this.history.getData();
    // New elements show what they hold after a digest.
    const run = intoPage((work: () => void) => work());
    this.rows = new NearRows({ fromEnd, host, look, place, rowHeight, run, Window: RowWindow });
    this.$onChanges();
  }

  $onChanges(): void {
    this.rows?.show(this.items ?? [], this.row);
  }

  $onDestroy(): void {
    this.rows?.end();
  }

  private readonly row = (item: T): VNode =>
    h('li', {
      hook: {
        insert: ({ elm }) => this.fill(elm as HTMLElement, item),
        update: (_before, { elm }) => void (this.contents.get(elm!)!.scope.item = item),
        destroy: ({ elm }) => this.empty(elm!),
      },
    });

  private fill(row: HTMLElement, item: T): void {
    this.$transclude((content, scope) => {
      this.contents.set(row, { content: content!, scope: Object.assign(scope!, { item }) });
      row.append(...Array.from(content!));
    });
  }

  private empty(row: Node): void {
    const { content, scope } = this.contents.get(row)!;
    scope.$destroy();
    content.remove();
  }
}

import { Component, derived, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import '@app/shared/records/records-notice.component';
import type { ActionRecord } from '@app/shell/actions/actions.models';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { Module } from '@app/shell/modules/modules.models';
import { $txWidgetColumn, $txWidgetRow, type WidgetColumn, type WidgetRow } from '../widget.models';
import '../widget-column/widget-column.component';
import '../widget-row/widget-row.component';
import style from './widget-module.component.css';
import template from './widget-module.component.html';

interface GridRow {
  uuid: string;
  height: number | string;
  columns: WidgetColumn[];
}

/** The tiles of a module: what the caches hold at once, then what the server answers. */
@Component({
  selector: 'txWidgetModule',
  template,
  style,
  require: { txModule: '^txModule' },
})
export class WidgetModuleComponent {
  txModule!: ModuleComponent;

  private readonly $translate = inject('$translate');
  private readonly actions = inject('$txActionsService');
  private readonly Module = inject(Module);
  private readonly Row = inject($txWidgetRow);
  private readonly Column = inject($txWidgetColumn);

  readonly records = records({
    lists: { tiles: () => Promise.all([this.fetchWidgetRows(), this.fetchWidgetColumns()]) },
  });
  readonly grid = derived(
    () => [this.getRows(), this.getColumns()],
    (rows, columns): GridRow[] =>
      inOrder(rows).map(({ uuid, height }) => ({
        uuid,
        height,
        columns: inOrder(columns.filter(({ row }) => row === uuid)),
      })),
  );

  /** Nothing shows half a grid, which would jump when the other half comes. */
  isReady(): boolean {
    return (
      this.records.lists.tiles === 'loaded' || this.grid().some(({ columns }) => columns.length > 0)
    );
  }

  fetchWidgetRows(): Promise<WidgetRow[]> {
    const { app, id } = this.txModule.getModule();
    return this.Row.cache.fromPromise(
      this.Row.queryByModule({ app, widget: id }).$promise,
      false,
      app,
    );
  }

  fetchWidgetColumns(): Promise<WidgetColumn[]> {
    const { app, id } = this.txModule.getModule();
    return this.Column.cache.fromPromise(
      this.Column.query({ app, module: id }).$promise,
      false,
      app,
    );
  }

  getRows(): readonly WidgetRow[] {
    return this.Row.cache.query({ widget: this.txModule.getModule().id });
  }

  getColumns(): readonly WidgetColumn[] {
    return this.Column.cache.query();
  }

  /** Many a tile has its words in the picture only. */
  getName({ overlay_text, actions }: WidgetColumn): string {
    const opened = actions?.find(({ action }) => action === 'OPEN_MODULE')?.value;
    const module = opened && this.Module.cache.single(opened);
    return overlay_text || (module && module.name) || this.$translate.instant('INFOBOOTH_MORE');
  }

  onClick(actions?: ActionRecord[]): void {
    this.actions.onClickAction(actions);
  }
}

function inOrder<T extends { order: number }>(records: readonly T[]): T[] {
  return [...records].sort((a, b) => a.order - b.order);
}

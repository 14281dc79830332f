import { model, type ActionCall, type Entity } from '@app/data/models/model';
import type { ActionRecord } from '../actions/actions.models';

export interface WidgetModuleRecord {
  id: number;
  module: number;
}

export interface WidgetRowRecord {
  uuid: string;
  /** The module's id. */
  widget: number;
  order: number;
  /** In percent of the width, in steps of 10. May come as text. */
  height: number | string;
}

/** A tile. */
export interface WidgetColumnRecord {
  uuid: string;
  row: string;
  order: number;
  /** In percent of the row's width. */
  flex: number;
  icon_toggle: 'none' | 'text' | 'img';
  icon_image?: string;
  overlay_text: string;
  actions: ActionRecord[];
}

export const $txWidgetModule = model<WidgetModuleRecord>('$txWidgetModule', {
  path: 'apps/:app/modules/:module/widget/',
  cache: 'widgetmodule',
  id: 'module',
  refuse: { create: 'Explicit WidgetModule creation is not allowed!' },
});

export type WidgetRow = Entity<WidgetRowRecord>;
export type WidgetColumn = Entity<WidgetColumnRecord>;

export const $txWidgetRow = model<
  WidgetRowRecord,
  unknown,
  { queryByModule: ActionCall<WidgetRow[]> }
>('$txWidgetRow', {
  path: 'apps/:app/widget-rows/:uuid/',
  cache: 'widgetrow',
  id: 'uuid',
  actions: {
    queryByModule: { method: 'GET', path: 'apps/:app/modules/:widget/widget/rows/', isList: true },
  },
  parse(row) {
    if (typeof row.height === 'string') row.height = parseInt(row.height, 10);
  },
});

export const $txWidgetColumn = model<
  WidgetColumnRecord,
  unknown,
  { queryByModule: ActionCall<WidgetColumn[]> }
>('$txWidgetColumn', {
  path: 'apps/:app/widget-cols/:uuid/',
  cache: 'widgetcolumn',
  id: 'uuid',
  actions: {
    queryByModule: {
      method: 'GET',
      path: 'apps/:app/modules/:module/widget/columns/:uuid/',
      isList: true,
    },
  },
  parse(column) {
    column.icon_image ||= undefined;
  },
});

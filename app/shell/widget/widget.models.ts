import { model } from '@app/data/models/model';
import type { EventRecord } from '@app/data/record';
import type { ActionRecord } from '../actions/actions.models';

export interface WidgetModuleRecord extends EventRecord {
  id: number;
  module: number;
}

export interface WidgetRowRecord extends EventRecord {
  uuid: string;
  /** The module's id. */
  widget: number;
  order: number;
  /** In percent of the width, in steps of 10. May come as text. */
  height: number | string;
}

/** A tile. */
export interface WidgetColumnRecord extends EventRecord {
  uuid: string;
  module: number;
  row: string;
  order: number;
  /** In percent of the row's width. */
  flex: number;
  icon_toggle: 'none' | 'text' | 'img';
  icon_image: string;
  overlay_text: string;
  actions: ActionRecord[];
}

export const $txWidgetModule = model<WidgetModuleRecord>('$txWidgetModule', {
  path: 'apps/:app/modules/:module/widget/',
  cache: 'widgetmodule',
  id: 'module',
  refuse: { create: 'Explicit WidgetModule creation is not allowed!' },
});

export const $txWidgetRow = model<WidgetRowRecord>('$txWidgetRow', {
  path: 'apps/:app/widget-rows/:uuid/',
  cache: 'widgetrow',
  id: 'uuid',
});

export const $txWidgetColumn = model<WidgetColumnRecord>('$txWidgetColumn', {
  path: 'apps/:app/widget-cols/:uuid/',
  cache: 'widgetcolumn',
  id: 'uuid',
});

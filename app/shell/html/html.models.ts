import { model } from '@app/data/models/model';
import type { EventRecord } from '@app/data/record';

export interface HtmlModuleRecord extends EventRecord {
  id: number;
  module: number;
  html: string;
}

export const $txHtmlModule = model<HtmlModuleRecord>('$txHtmlModule', {
  path: 'apps/:app/modules/:module/html/',
  cache: 'htmlmodule',
  id: 'module',
  refuse: { create: 'Explicit HtmlModule creation is not allowed!' },
});

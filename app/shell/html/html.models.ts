import { model } from '@app/data/models/model';

export interface HtmlModuleRecord {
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

import { model } from '@app/data/models/model';
import { namedHere } from '@app/data/models/named-here';

export interface IframeModuleRecord {
  id: number;
  module: number;
  link?: string;
}

export const $txIframeModule = model<IframeModuleRecord>('$txIframeModule', {
  path: 'apps/:app/modules/:module/iframe/',
  cache: 'iframemodule',
  parse: namedHere('IframeModule', 'link'),
  id: 'module',
  refuse: { create: 'Explicit IframeModule creation is not allowed!' },
});

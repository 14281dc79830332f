import { model } from '@app/data/models/model';

export interface IframeModuleRecord {
  id: number;
  module: number;
  link: string;
}

export const $txIframeModule = model<IframeModuleRecord>('$txIframeModule', {
  path: 'apps/:app/modules/:module/iframe/',
  cache: 'iframemodule',
  id: 'module',
  refuse: { create: 'Explicit IframeModule creation is not allowed!' },
});

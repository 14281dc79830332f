import { model } from '@app/data/models/model';
import type { ActionRecord } from '../actions/actions.models';

export interface DirectlinkModuleRecord {
  id: number;
  module: number;
  actions: ActionRecord[];
}

export const $txDirectlinkModule = model<DirectlinkModuleRecord>('$txDirectlinkModule', {
  path: 'apps/:app/modules/:module/directlink/',
  cache: 'directlinkmodule',
  id: 'module',
  refuse: { create: 'Explicit DirectlinkModule creation is not allowed!' },
});

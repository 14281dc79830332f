import type { EventRecord } from '@app/data/record';
import type { ActionRecord } from '../actions/actions.models';

export interface DirectlinkModuleRecord extends EventRecord {
  id: number;
  module: number;
  actions: ActionRecord[];
}

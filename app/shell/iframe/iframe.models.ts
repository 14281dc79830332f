import type { EventRecord } from '@app/data/record';

export interface IframeModuleRecord extends EventRecord {
  id: number;
  module: number;
  link: string;
}

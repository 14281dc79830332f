import type { EventRecord } from '@app/data/record';

export interface HtmlModuleRecord extends EventRecord {
  id: number;
  module: number;
  html: string;
}

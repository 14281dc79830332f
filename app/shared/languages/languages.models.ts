import type { EventRecord } from '@app/data/record';

export interface AppLanguageRecord extends EventRecord {
  id: number;
  language_code: string;
  title: string;
}

import { model } from '@app/data/models/model';
import type { EventRecord } from '@app/data/record';

export interface AppLanguageRecord extends EventRecord {
  id: number;
  language_code: string;
  title: string;
}

export const $txLanguage = model<AppLanguageRecord>('$txLanguage', {
  path: 'apps/:app/languages/:id/',
  cache: 'app-language',
});

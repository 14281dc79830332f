import { model } from '@app/data/models/model';
import { dates, type WithDates } from '@app/data/models/dates';
import type { DateTimeText, EventRecord, NumberedRecord } from '@app/data/record';

export interface AlertRecord extends EventRecord {
  id: number;
  title: string;
  description: string;
  /** Rich text, shown in place of the description. */
  description_rich: string | null;
  start: DateTimeText;
  /** Only "popup" opens by itself. */
  alert_type: 'popup' | 'list';
  /** Groups of people, as ids or as records; empty: everybody. */
  groups: (string | { id: string })[];
}

export const Alert = model<WithDates<AlertRecord, 'start'>>('Alert', {
  path: 'apps/:app/alerts/:id/',
  cache: 'alert',
  parse: dates('start'),
});

export const AlertReceipt = model<NumberedRecord>('AlertReceipt', {
  path: 'apps/:app/alert-receipts/:id/',
  cache: 'alertrecreipt',
});

export const AlertArchive = model<NumberedRecord>('AlertArchive', {
  path: 'apps/:app/alerts/:id/archive/',
  cache: 'alertarchive',
});

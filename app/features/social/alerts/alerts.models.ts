import type { DateTimeText, EventRecord } from '@app/data/record';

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

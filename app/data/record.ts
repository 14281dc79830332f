/** The event's URL name. Some kinds of records come with it; in the caches each record has it. */
export interface EventRecord {
  app: string;
}

/** A record that names no event belongs to the one that it was asked for, or whose channel told of it. */
export function inEvent<R extends object>(record: R, event?: string): R {
  (record as Partial<EventRecord>).app ??= event;
  return record;
}

export interface NumberedRecord extends EventRecord {
  id: number;
}

/** A date-time as requests and messages carry it: ISO 8601 in UTC, "2027-05-05T09:00:00Z". */
export type DateTimeText = string;

/** The order in which an organiser wants a list. */
export interface ContentOrderingSettings {
  /** "custom" keeps the order in which the records are listed. */
  order_by: 'field' | 'custom';
  fields: { field: string; direction: 'ascending' | 'descending' }[];
}

/** A record's place in a list that is ordered by hand. */
export interface OrderEntryRecord {
  object_id: number | string;
  order: number;
}

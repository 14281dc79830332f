import type { ContentOrderingSettings } from '@app/data/record';
import { catalogue, type RecordKey, type RecordTypes } from '../catalogue';
import type { EventData } from '../event-data';
import { answerForm } from '../forms';
import type { Fields, LiveEvent } from '../live-event';
import type { Ask } from '../rules';

const PAGE_SIZE = 50;

/** Records of several types in one answer, under the keys by which clients tell them apart. */
export function bundle(event: LiveEvent, records: Partial<EventData['records']>): object {
  const types = Object.keys(records) as RecordKey[];
  return Object.fromEntries(
    types.map((type) => [
      catalogue[type].bundle,
      records[type]!.map((record) => answerForm(event, type, record)),
    ]),
  );
}

/** The records that a module names, in its order. */
export function chosen<T extends RecordKey>(
  event: LiveEvent,
  type: T,
  ids: (number | string)[],
): RecordTypes[T][] {
  return ids.flatMap((id) => event.find(type, id) ?? []);
}

/** A number only refers to settings that are kept elsewhere: the list stays as it is. */
export function inOrder<R extends object>(
  records: R[],
  ordering: ContentOrderingSettings | number | null,
): R[] {
  if (!ordering || typeof ordering === 'number' || ordering.order_by === 'custom') return records;
  const keys = ordering.fields.map(
    ({ field, direction }) => `${direction === 'descending' ? '-' : ''}${field}`,
  );
  return sorted(records, keys);
}

/** One page of a list as it stands now: a new record moves the later pages. */
export function table<R extends object>(
  { query, url, home }: Ask,
  records: R[],
  form = (record: R): object => record,
): object {
  const offset = Number(query.offset ?? 0);
  const limit = Number(query.limit ?? PAGE_SIZE);
  const next = new URL(url, home);
  next.searchParams.set('offset', String(offset + limit));
  return {
    next: offset + limit < records.length ? next.href : null,
    results: sorted(records, query.ordering?.split(',') ?? [])
      .slice(offset, offset + limit)
      .map(form),
  };
}

/** Keys are fields; "-created" puts the latest first. */
function sorted<R extends object>(records: R[], keys: string[]): R[] {
  return [...records].sort((a, b) => {
    for (const key of keys) {
      const field = key.replace('-', '');
      const difference = compare((a as Fields)[field], (b as Fields)[field]);
      if (difference) return key.startsWith('-') ? -difference : difference;
    }
    return 0;
  });
}

function compare(a: unknown, b: unknown): number {
  if (typeof a === 'number' && typeof b === 'number') return a - b;
  return String(a ?? '').localeCompare(String(b ?? ''), undefined, { sensitivity: 'base' });
}

/** The ids with or without this one. */
export function withId(ids: number[], id: number, wanted: boolean): number[] {
  const others = ids.filter((other) => other !== id);
  return wanted ? [...others, id] : others;
}

import { orderBy } from 'es-toolkit/compat';
import { Injectable } from '@app/kit';
import type { ContentOrderingSettings } from '@app/data/record';

declare module '@app/kit' {
  interface Services {
    $txListOrderFilter: ListOrderFilterService;
  }
}

export const OrderByEnum = { Field: 'field', Custom: 'custom' } as const;

type Field = ContentOrderingSettings['fields'][number];

/** Orders a module's list by the fields that the organiser chose. */
@Injectable('$txListOrderFilter')
export class ListOrderFilterService {
  /** Results by list: caches give the same list until something changes, and then the old one goes. */
  private readonly ordered = new WeakMap<readonly object[], Map<string, object[]>>();

  /** Expressions for AngularJS's `orderBy` filter. */
  orderBy(fields: readonly Field[]): string[] {
    return fields.map(({ field, direction }) => (direction === 'ascending' ? field : `-${field}`));
  }

  /** For each digest: the same list and settings give the same result. */
  order<T extends object>(
    list: readonly T[],
    settings?: ContentOrderingSettings | null,
  ): readonly T[] {
    if (!settings || settings.order_by === OrderByEnum.Custom) return list;
    if (!Array.isArray(list) || list.length === 0) return list;
    let results = this.ordered.get(list);
    if (!results) {
      results = new Map();
      this.ordered.set(list, results);
    }
    const key = JSON.stringify(settings);
    let result = results.get(key) as T[] | undefined;
    if (!result) {
      result = sorted(list, settings.fields);
      results.set(key, result);
    }
    return result;
  }
}

function sorted<T extends object>(list: readonly T[], fields: readonly Field[]): T[] {
  return orderBy(
    list,
    fields.map(({ field }) => sortKey(list[0]!, field)),
    fields.map(({ direction }) => (direction === 'ascending' ? 'asc' : 'desc')),
  );
}

/** Texts are compared without regard to case. The first record tells whether a field holds texts. */
function sortKey(first: object, field: string): (record: object) => unknown {
  const read = (record: object) => (record as Record<string, unknown>)[field];
  if (typeof read(first) !== 'string') return read;
  return (record) => String(read(record) ?? '').toLowerCase();
}

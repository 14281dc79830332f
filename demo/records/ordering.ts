import type { OrderingSettings } from '@app/data/record';

export function orderedBy(
  field: string,
  direction: 'ascending' | 'descending' = 'ascending',
): OrderingSettings {
  return { order_by: 'field', fields: [{ field, direction }] };
}

/** As the records are listed. */
export function orderedByHand(): OrderingSettings {
  return { order_by: 'custom', fields: [] };
}

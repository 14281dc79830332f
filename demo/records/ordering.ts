/*
 * Makes the ordering settings that module records carry: by one named field, or by hand with no
 * fields.
 */
import type { ContentOrderingSettings } from '@app/data/record';

export function orderedBy(
  field: string,
  direction: 'ascending' | 'descending' = 'ascending',
): ContentOrderingSettings {
  return { order_by: 'field', fields: [{ field, direction }] };
}

/** As the records are listed. */
export function orderedByHand(): ContentOrderingSettings {
  return { order_by: 'custom', fields: [] };
}

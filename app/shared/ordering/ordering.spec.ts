import type { ContentOrderingSettings } from '@app/data/record';
import { olderLayer } from '@app/testing/older-layer';
import './generic-order.service';
import './list-order-filter.service';

const by = (...fields: [field: string, direction?: string][]) =>
  ({
    order_by: 'field',
    fields: fields.map(([field, direction = 'ascending']) => ({ field, direction })),
  }) as ContentOrderingSettings;

describe('ordering by fields', () => {
  const service = olderLayer().get('$txListOrderFilter');
  const list = [
    { id: 1, name: 'b', size: 2 },
    { id: 2, name: 'A', size: null },
    { id: 3, name: 'c', size: 1 },
    { id: 4, size: NaN },
    { id: 5, name: 'B', size: 10 },
  ];

  it.each<[string, ContentOrderingSettings, number[]]>([
    ['texts without regard to case', by(['name']), [4, 2, 1, 5, 3]],
    ['numbers, missing ones last', by(['size']), [3, 1, 5, 2, 4]],
    ['any other direction, missing ones first', by(['size', 'down']), [4, 2, 5, 1, 3]],
    ['the second field among equals', by(['name'], ['id', 'descending']), [4, 2, 5, 1, 3]],
  ])('%s', (_name, settings, expected) => {
    const result = service.order(list, settings);
    expect(result.map(({ id }) => id)).toEqual(expected);
    expect(service.order(list, structuredClone(settings))).toBe(result);
  });

  it('leaves a list as it is when there is nothing to order by', () => {
    const custom = { ...by(['name']), order_by: 'custom' as const };
    for (const settings of [undefined, null, custom]) {
      expect(service.order(list, settings)).toBe(list);
    }
    const nothing = undefined as unknown as object[];
    expect(service.order(nothing, by(['name']))).toBeUndefined();
    expect(service.orderBy(by(['name'], ['created', 'descending']).fields)).toEqual([
      'name',
      '-created',
    ]);
  });
});

describe('ordering by hand', () => {
  it.each([
    [
      'ids as numbers and texts',
      [{ id: 10 }, { id: 4 }, { id: 3 }, { id: 1 }],
      [
        { object_id: '3', order: 2 },
        { object_id: 1, order: 1 },
      ],
      [1, 3, 4, 10],
    ],
    [
      'uuids',
      [{ uuid: 'c' }, { uuid: 'b' }, { uuid: 'a' }],
      [{ object_id: 'c', order: 0 }],
      ['c', 'a', 'b'],
    ],
    ['no entries', [{ id: 2 }, { id: 1 }], [], [2, 1]],
  ])('%s', (_name, items: { id?: number; uuid?: string }[], entries, expected) => {
    const sort = olderLayer().get('$filter')<(...args: unknown[]) => object[]>('txGenericOrder');
    expect(sort(items, entries)).toBe(items);
    expect(items.map(({ id, uuid }) => id ?? uuid)).toEqual(expected);
  });
});

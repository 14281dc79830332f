import { inject, Injectable, Pipe } from '@app/kit';
import type { OrderEntryRecord } from '@app/data/record';

declare module '@app/kit' {
  interface Services {
    $txGenericOrder: GenericOrderService;
  }
}

type OrderEntry = Pick<OrderEntryRecord, 'object_id' | 'order'>;

interface Ordered {
  id?: number;
  uuid?: string;
}

/** Puts a list into the order that an organiser has made by hand. */
@Injectable('$txGenericOrder')
export class GenericOrderService {
  /** Sorts the list itself: what has a place comes first, then the rest by id. */
  sort<T extends Ordered>(items: T[], entries?: OrderEntry[] | null): T[] {
    if (!entries?.length) return items;
    const places = new Map<string, number>();
    for (const { object_id, order } of entries.sort((a, b) => a.order - b.order)) {
      const id = String(object_id);
      if (!places.has(id)) places.set(id, order);
    }
    const placeOf = (item: T) => places.get(String(item.id ?? item.uuid)) ?? Infinity;
    return items.sort((a, b) => {
      const [first, second] = [placeOf(a), placeOf(b)];
      return first === second ? byId(a, b) : first - second;
    });
  }
}

function byId(a: Ordered, b: Ordered): number {
  if (a.id != null) return Number(a.id) - Number(b.id);
  return String(a.uuid).localeCompare(String(b.uuid));
}

/** `items | txGenericOrder: entries` */
@Pipe({ name: 'txGenericOrder' })
export class GenericOrderPipe {
  private readonly service = inject(GenericOrderService);

  transform<T extends Ordered>(items: T[], entries?: OrderEntry[] | null): T[] {
    return this.service.sort(items, entries);
  }
}

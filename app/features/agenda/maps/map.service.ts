import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import { MapModule, Pindrop, VenueMap, type MapRecord } from './maps.models';

export const MapSearchKeys = ['location_name'] as const;

@Injectable()
export class MapService {
  private readonly maps = inject(VenueMap).cache;
  private readonly pins = inject(Pindrop).cache;
  private readonly settings = inject(MapModule).cache;

  /** A module's maps, in the organiser's order. What comes with the event may hold some that are switched off. */
  getMapsForModule({ id }: Pick<Module, 'id'>): readonly VenueMap[] {
    const ids = this.settings.single(id)?.maps ?? [];
    return this.maps.query(ids, ({ is_active }) => is_active !== false);
  }

  /** The places that a map shows. */
  getPinNames({ id }: Pick<MapRecord, 'id'>): string[] {
    return this.pins.query({ map: id, is_active: true }).map(({ location_name }) => location_name);
  }
}

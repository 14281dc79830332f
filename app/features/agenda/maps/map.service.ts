import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import { MapModule, VenueMap } from './maps.models';

export const MapSearchKeys = ['location_name'] as const;

@Injectable()
export class MapService {
  private readonly maps = inject(VenueMap).cache;
  private readonly settings = inject(MapModule).cache;

  /** A module's maps, in the organiser's order. */
  getMapsForModule({ id }: Pick<Module, 'id'>): readonly VenueMap[] {
    return this.maps.query(this.settings.single(id)?.maps ?? []);
  }
}

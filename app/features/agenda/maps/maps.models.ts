import { model } from '@app/data/models/model';
import type { EventRecord, ContentOrderingSettings } from '@app/data/record';

export interface MapRecord extends EventRecord {
  id: number;
  module: number;
  location_name: string;
  map_type: 'img' | 'gmap';
  image: string | null;
  /** Holds the place as "@51.5,-0.12,15z". */
  google_link: string | null;
  is_active: boolean;
}

/** A place on a map's picture. */
export interface PindropRecord extends EventRecord {
  id: number;
  map: number;
  /** In percent of the picture, from the top left. */
  x: number;
  y: number;
  color: string;
  location_name: string;
  is_active: boolean;
}

/** A place that has only a name. */
export interface TextLocationRecord extends EventRecord {
  id: number;
  location_name: string;
}

export interface MapModuleRecord extends EventRecord {
  id: number;
  module: number;
  maps: number[];
  map_ordering: ContentOrderingSettings;
}

export const VenueMap = model<MapRecord>('Map', {
  path: 'apps/:app/maps/:id/',
  cache: 'locationmap',
});

export const Pindrop = model<PindropRecord>('Pindrop', {
  path: 'apps/:app/pindrops/:id/',
  cache: 'pindrop',
});

export const StaticTextLocation = model<TextLocationRecord>('StaticTextLocation', {
  path: 'apps/:app/text/:id/',
  cache: 'staticTextLocation',
});

export const MapModule = model<MapModuleRecord>('MapModule', {
  path: 'apps/:app/modules/:module/map/',
  cache: 'mapmodule',
  id: 'module',
  refuse: { create: 'Explicit MapModule creation is not allowed!' },
});

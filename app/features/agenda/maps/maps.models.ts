import { model, type ActionCall, type Entity } from '@app/data/models/model';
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
export interface PindropRecord {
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
export interface TextLocationRecord {
  id: number;
  location_name: string;
}

export interface MapModuleRecord {
  id: number;
  module: number;
  maps: number[];
  map_ordering: ContentOrderingSettings;
}

interface PlaceMethods {
  getTitle(): string;
  getType(): 'Map' | 'Pindrop' | 'Static Text';
}

interface MapMethods extends PlaceMethods {
  isGoogleMap(): boolean;
  /** "51.5,-0.12" */
  getMapCoordinates(): string;
  getMapZoomLevel(): number;
  /** Whether the map marks a place. */
  hasPindrop(): boolean;
  /** What opens the map outside of this page: Android hands coordinates to the map that its owner chose. */
  checkMapLink(): string | null;
}

function getTitle(this: { location_name: string }): string {
  return this.location_name;
}

export type VenueMap = Entity<MapRecord, MapMethods>;

export const VenueMap = model<MapRecord, MapMethods, { queryByModule: ActionCall<VenueMap[]> }>(
  'Map',
  {
    path: 'apps/:app/maps/:id/',
    cache: 'locationmap',
    always: { is_active: 'True' },
    actions: {
      queryByModule: { method: 'GET', path: 'apps/:app/modules/:module/map/maps/', isList: true },
    },
    methods: () => ({
      getTitle,
      getType: () => 'Map',
      isGoogleMap() {
        return this.google_link !== null;
      },
      getMapCoordinates() {
        return position(this).slice(0, 2).join();
      },
      getMapZoomLevel() {
        return parseInt(position(this)[2] ?? '');
      },
      hasPindrop() {
        return !!this.google_link?.includes('/place/');
      },
      checkMapLink() {
        const isAndroid = /android/i.test(navigator.userAgent);
        // A link for frames may tell no place.
        const hasPlace = this.google_link?.includes('@');
        return isAndroid && hasPlace ? `geo:${this.getMapCoordinates()}` : this.google_link;
      },
    }),
  },
);

/** Latitude, longitude and zoom. */
function position({ google_link }: Pick<MapRecord, 'google_link'>): string[] {
  return (google_link ?? '').split('@').at(-1)!.split(',');
}

export type Pindrop = Entity<PindropRecord, PlaceMethods>;

export const Pindrop = model<PindropRecord, PlaceMethods>('Pindrop', {
  path: 'apps/:app/pindrops/:id/',
  cache: 'pindrop',
  methods: () => ({ getTitle, getType: () => 'Pindrop' }),
});

export type StaticTextLocation = Entity<TextLocationRecord, PlaceMethods>;

export const StaticTextLocation = model<TextLocationRecord, PlaceMethods>('StaticTextLocation', {
  path: 'apps/:app/text/:id/',
  cache: 'staticTextLocation',
  methods: () => ({ getTitle, getType: () => 'Static Text' }),
});

export type MapModule = Entity<MapModuleRecord>;

export const MapModule = model<MapModuleRecord>('MapModule', {
  path: 'apps/:app/modules/:module/map/',
  cache: 'mapmodule',
  id: 'module',
  refuse: { create: 'Explicit Map Module creation is not allowed!' },
});

import { inject, Injectable } from '@app/kit';
import { MapModule, Pindrop, StaticTextLocation, VenueMap } from './maps.models';

declare module '@app/kit' {
  interface Services {
    $txMapService: MapsFetcherService;
  }
}

@Injectable('$txMapService')
export class MapsFetcherService {
  private readonly resources = inject('$txResourceService');

  readonly fetchMaps = this.resources.curryQueryResourceFetcher(inject(VenueMap));
  readonly fetchPindrops = this.resources.curryQueryResourceFetcher(inject(Pindrop));
  readonly fetchStaticTextLocations = this.resources.curryQueryResourceFetcher(
    inject(StaticTextLocation),
  );
  readonly fetchMapModule = this.resources.curryModuleResourceFetcher(inject(MapModule));
}

import { Component, derived, inject } from '@app/kit';
import { moduleRecords } from '@app/data/loading/records';
import '@app/shared/ordering/list-order-filter.service';
import '@app/shared/records/records-notice.component';
import { isHeldIn, searchText } from '@app/shared/search/search-text';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { MapService } from '../map.service';
import { MapModule, type VenueMap } from '../maps.models';
import './maps-list-item.component';
import './maps-list.component';
import template from './maps-module.component.html';

/** The maps of a module, with a search over them. */
@Component({
  selector: 'txMapsModule',
  require: { txModule: '^^txModule' },
  template,
})
export class MapsModuleComponent {
  txModule!: Pick<ModuleComponent, 'getModule'>;
  search = '';

  private readonly fetcher = inject('$txMapService');
  private readonly order = inject('$txListOrderFilter');
  private readonly service = inject(MapService);

  readonly records = moduleRecords(MapModule, {
    maps: (app) => this.fetcher.fetchMaps(app),
    pindrops: (app) => this.fetcher.fetchPindrops(app),
  });
  /** Those that match the search. */
  readonly found = derived(
    () => [this.getMaps(), searchText(this.search)],
    (maps, text) => maps.filter((map) => isHeldIn(map, text)),
  );

  getMapModule(): MapModule | undefined {
    return this.records.record;
  }

  getMaps(): readonly VenueMap[] {
    const maps = this.service.getMapsForModule(this.txModule.getModule());
    return this.order.order(maps, this.getMapModule()?.map_ordering);
  }
}

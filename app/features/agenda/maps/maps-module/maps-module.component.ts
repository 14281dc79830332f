import { Component, inject } from '@app/kit';
import { moduleRecords } from '@app/data/loading/records';
import '@app/shared/ordering/list-order-filter.service';
import '@app/shared/records/records-notice.component';
import { searchedList } from '@app/shared/search/searched-list';
import '@app/shared/search/searched-list.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { MapService } from '../map.service';
import { MapModule, Pindrop, type VenueMap } from '../maps.models';
import './maps-list-item.component';

/** The maps of a module, with a search over them and the places on them. */
@Component({
  selector: 'txMapsModule',
  require: { txModule: '^^txModule' },
  template: `
    <tx-records-notice of="$ctrl.records"></tx-records-notice>
    <tx-searched-list
      ng-if="$ctrl.getMapModule()"
      list="$ctrl.list"
      of="$ctrl.records"
      name="maps"
      empty="NO_DATA"
    >
      <tx-app-banner-ad></tx-app-banner-ad>
      <div class="tx-list">
        <tx-maps-list-item
          ng-repeat="map in $ctrl.list.found() track by map.id"
          tx-map="map"
        ></tx-maps-list-item>
      </div>
      <tx-app-banner-ad ng-if="$ctrl.list.found().length > 6"></tx-app-banner-ad>
    </tx-searched-list>
  `,
})
export class MapsModuleComponent {
  txModule!: Pick<ModuleComponent, 'getModule'>;

  private readonly fetcher = inject('$txMapService');
  private readonly order = inject('$txListOrderFilter');
  private readonly pins = inject(Pindrop).cache;
  private readonly service = inject(MapService);

  readonly records = moduleRecords(MapModule, {
    maps: (app) => this.fetcher.fetchMaps(app),
    pindrops: (app) => this.fetcher.fetchPindrops(app),
  });
  readonly list = searchedList(
    () => this.getMaps(),
    (map) => [map.location_name, ...this.service.getPinNames(map)],
    () => [this.pins.query()],
  );

  getMapModule(): MapModule | undefined {
    return this.records.record;
  }

  getMaps(): readonly VenueMap[] {
    const maps = this.service.getMapsForModule(this.txModule.getModule());
    return this.order.order(maps, this.getMapModule()?.map_ordering);
  }
}

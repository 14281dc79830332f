import { Component, inject } from '@app/kit';
import '@app/shared/ordering/list-order-filter.service';
import type { AppComponent } from '@app/shell/app/app.component';
import '@app/shell/modules/module-failed/module-failed.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { MapService } from '../map.service';
import { MapModule, VenueMap } from '../maps.models';
import './maps-list-item.component';
import './maps-list.component';
import template from './maps-module.component.html';

/** The maps of a module, with a search over them. */
@Component({
  selector: 'txMapsModule',
  require: { txApp: '^^txApp', txModule: '^^txModule' },
  template,
})
export class MapsModuleComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  txModule!: Pick<ModuleComponent, 'getModule'>;
  search = '';
  maps: readonly VenueMap[] = [];
  /** Those that match the search. */
  found: readonly VenueMap[] = [];
  hasFailed = false;

  private readonly fetcher = inject('$txMapService');
  private readonly mapCache = inject(VenueMap).cache;
  private readonly order = inject('$txListOrderFilter');
  private readonly service = inject(MapService);
  private readonly settings = inject(MapModule).cache;
  /** What the shown maps were worked out from. */
  private version?: number;
  private searched?: string;

  $onInit(): void {
    this.fetch();
  }

  $doCheck(): void {
    const version = this.settings._v + this.mapCache._v;
    if (version === this.version && this.search === this.searched) return;
    this.version = version;
    this.searched = this.search;
    this.maps = this.getMaps();
    const text = this.search.toLowerCase();
    this.found = this.maps.filter((map) => holds(map, text));
  }

  /** What was read before serves on when a request fails. */
  fetch(): void {
    const app = this.txApp.getUrlName();
    this.fetcher.fetchMapModule(app, this.txModule.getModule().id).catch(() => {
      this.hasFailed = true;
    });
    this.fetcher.fetchMaps(app).catch(() => undefined);
    this.fetcher.fetchPindrops(app).catch(() => undefined);
  }

  isReady(): boolean {
    return !!this.getMapModule();
  }

  getMapModule(): MapModule | undefined {
    return this.settings.single(this.txModule.getModule().id);
  }

  getMaps(): VenueMap[] {
    const maps = this.service.getMapsForModule(this.txModule.getModule());
    return this.order.order(maps, this.getMapModule()?.map_ordering);
  }
}

/** Whether any value of a record, however deep, contains a text in lower case. */
function holds(value: unknown, text: string): boolean {
  if (typeof value === 'string' || typeof value === 'number') {
    return String(value).toLowerCase().includes(text);
  }
  return !!value && Object.values(value).some((part) => holds(part, text));
}

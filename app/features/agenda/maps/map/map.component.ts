import { Component, inject } from '@app/kit';
import type { AppComponent } from '@app/shell/app/app.component';
import '@app/shared/records/module-failed.component';
import { GoogleMapsService } from '../google-maps.service';
import { Pindrop, VenueMap } from '../maps.models';
import template from './map.component.html';
import style from './map.component.css';

/** One map over the whole screen: a plan with its pins, or a Google map. */
@Component({
  selector: 'txMap',
  inputs: { mapId: '<', pindrops: '<?' },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class MapComponent {
  mapId!: number;
  /** The ids of the only pins to show; without it the map shows all of its own. */
  pindrops?: string | readonly string[];
  txApp!: Pick<AppComponent, 'getUrlName'>;
  /** What draws plans is a good deal of code: it comes with the first one. */
  canDraw = false;
  hasFailed = false;
  isUnknown = false;

  private readonly fetcher = inject('$txMapService');
  private readonly google = inject(GoogleMapsService);
  private readonly maps = inject(VenueMap).cache;
  private readonly navigation = inject('$txNavigation');
  private readonly pinCache = inject(Pindrop).cache;
  private isStarted = false;

  $onInit(): void {
    this.navigation.stamp();
    const app = this.txApp.getUrlName();
    this.fetcher.fetchPindrops(app).catch(() => undefined);
    if (this.getMap()) return;
    // A link may lead here before the event's lists are loaded.
    this.fetcher.fetchMaps(app).then(
      () => (this.isUnknown = !this.getMap()),
      () => (this.hasFailed = !this.getMap()),
    );
  }

  $doCheck(): void {
    const map = this.getMap();
    if (!map || this.isStarted) return;
    this.isStarted = true;
    // It may have come with the event's other lists.
    this.hasFailed = false;
    this.isUnknown = false;
    if (map.map_type === 'gmap') this.google.loadScript();
    else if (map.image) void this.prepareDrawing();
  }

  getMap(): VenueMap | undefined {
    return this.maps.single(this.mapId);
  }

  getGoogleLink(): string | null | undefined {
    return this.getMap()?.google_link;
  }

  getPindrops(): readonly Pindrop[] {
    return this.pindrops
      ? this.pinCache.query([this.pindrops].flat())
      : this.pinCache.query({ map: this.mapId, is_active: true });
  }

  /** Shows all pins of the map. */
  clearPindrops(): void {
    this.pindrops = undefined;
  }

  private async prepareDrawing(): Promise<void> {
    try {
      await import('../image-map/image-map.component');
      this.canDraw = true;
    } catch {
      this.hasFailed = true;
    }
  }
}

import { fromEvent } from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import { records } from '@app/data/loading/records';
import { LATE } from '@app/data/loading/throttle';
import { inTime } from '@app/data/loading/wait';
import '@app/shared/records/records-notice.component';
import { GoogleMapsService } from '../google-maps.service';
import { Pindrop, VenueMap } from '../maps.models';
import template from './map.component.html';
import style from './map.component.css';

/** One map over the whole screen: a plan with its pins, or a Google map. */
@Component({
  selector: 'txMap',
  inputs: { mapId: '<', pindrops: '<?' },
  template,
  style,
})
export class MapComponent {
  mapId!: number;
  /** The ids of the only pins to show; without it the map shows all of its own. */
  pindrops?: string | readonly string[];
  /** What draws plans is a good deal of code: it comes with the first one. */
  canDraw = false;
  hasFailed = false;

  private readonly fetcher = inject('$txMapService');
  private readonly google = inject(GoogleMapsService);
  private readonly maps = inject(VenueMap).cache;
  private readonly navigation = inject('$txNavigation');
  private readonly pinCache = inject(Pindrop).cache;
  private isStarted = false;

  readonly records = records({
    record: { cached: () => this.getMap(), ask: (app) => this.fetcher.fetchMaps(app) },
    lists: { pindrops: (app) => this.fetcher.fetchPindrops(app) },
  });

  constructor() {
    lifetime().follow(fromEvent(window, 'online'), () => {
      if (this.hasFailed) void this.prepareDrawing();
    });
  }

  $onInit(): void {
    this.navigation.stamp();
  }

  $doCheck(): void {
    const map = this.getMap();
    if (!map || this.isStarted) return;
    this.isStarted = true;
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
      const drawing = import('../image-map/image-map.component');
      this.hasFailed = !(await inTime(drawing, LATE));
      await drawing;
      this.canDraw = true;
      this.hasFailed = false;
    } catch {
      this.hasFailed = true;
    }
  }
}

import { isEqual } from 'es-toolkit';
import { CRS, DivIcon, ImageOverlay, Map, Marker, type LatLngTuple } from 'leaflet';
import leafletStyle from 'leaflet/dist/leaflet.css';
import { Component, inject, lifetime, outsidePage } from '@app/kit';
import { ImageCacheService } from '@app/shared/images/image-cache.service';
import '@app/shared/records/module-failed.component';
import type { MapRecord, PindropRecord } from '../maps.models';
import style from './image-map.component.css';

const PIN_COLOR = '#583470';
/** How many times the plan doubles from where it just fits. */
const ZOOM_LEVELS = 4;

/** A plan that is moved and zoomed by touch, mouse and keyboard, with pins that tell their names. */
@Component({
  selector: 'txImageMap',
  inputs: { map: '<', pins: '<' },
  template: `
    <tx-loadable-container
      ng-if="!$ctrl.isHere && !$ctrl.hasFailed"
      loading="true"
    ></tx-loadable-container>
    <div id="image_map" role="region" aria-label="{{ $ctrl.map.location_name }}"></div>
    <tx-module-failed ng-if="$ctrl.hasFailed"></tx-module-failed>
  `,
  style: leafletStyle + style,
})
export class ImageMapComponent {
  map!: MapRecord;
  pins!: readonly PindropRecord[];
  hasFailed = false;
  /** Plans are large pictures: on a crowded network they take a while. */
  isHere = false;

  private readonly host = inject('$element')[0]!;
  private readonly images = inject(ImageCacheService);
  private readonly life = lifetime();
  private readonly picture = new Image();
  private markers: { pin: PindropRecord; marker: Marker }[] = [];
  private plan?: Map;

  async $postLink(): Promise<void> {
    let isLeft = false;
    this.life.onEnd(() => (isLeft = true));
    try {
      this.picture.src = await this.images.locate(this.map.image!);
      await this.picture.decode();
      this.isHere = true;
    } catch {
      this.hasFailed = true;
      return;
    }
    if (!isLeft) outsidePage(() => this.draw());
  }

  $onChanges(): void {
    if (this.plan) outsidePage(() => this.drawPins());
  }

  private draw(): void {
    const corners = [this.place(0, 100), this.place(100, 0)];
    const picture = new ImageOverlay(this.picture.src, corners);
    this.plan = new Map(this.host.querySelector<HTMLElement>('#image_map')!, {
      crs: CRS.Simple,
      layers: [picture],
      // Beyond it there is room for the names of pins on its edge.
      maxBounds: picture.getBounds().pad(0.25),
      attributionControl: false,
      zoomSnap: 0,
    });
    // By itself the plan listens to the keyboard only while no pin has the focus.
    this.plan.getContainer().addEventListener('keydown', ({ key }) => {
      if (key === 'Escape') this.plan!.closePopup();
    });
    this.drawPins();
    const size = new ResizeObserver(() => this.fit());
    size.observe(this.plan.getContainer());
    this.life.onEnd(() => {
      size.disconnect();
      this.leave(this.plan!);
    });
  }

  /** A zoom that is under way needs the plan until its end. */
  private leave(plan: Map): void {
    const isZooming = plan.getPanes().mapPane.classList.contains('leaflet-zoom-anim');
    if (isZooming) plan.once('moveend', () => plan.remove());
    else plan.remove();
  }

  /** Shows the whole plan, as large as the screen allows. */
  private fit(): void {
    const plan = this.plan!.invalidateSize();
    const { x, y } = plan.getSize();
    // The plan is not laid out yet.
    if (!x || !y) return;
    const zoom = Math.log2(Math.min(x / this.picture.width, y / this.picture.height));
    plan.setMinZoom(zoom).setMaxZoom(zoom + ZOOM_LEVELS);
    plan.setView([0, 0], zoom, { animate: false });
  }

  /** A pin that is still the same stays, with its name if that is open: the list comes anew now and then. */
  private drawPins(): void {
    const before = this.markers;
    this.markers = this.pins.map(
      (pin) =>
        before.find((drawn) => isEqual(drawn.pin, pin)) ?? { pin, marker: this.drawPin(pin) },
    );
    for (const drawn of before) if (!this.markers.includes(drawn)) drawn.marker.remove();
  }

  private drawPin({ x, y, color, location_name: title }: PindropRecord): Marker {
    const icon = new DivIcon({
      html: drawIcon(color),
      className: 'pin',
      // Larger than its drawing, for thumbs.
      iconSize: [44, 44],
      iconAnchor: [22, 35],
      popupAnchor: [0, -36],
    });
    const name = document.createElement('bdi');
    name.textContent = title;
    return new Marker(this.place(x, y), { icon, title, riseOnHover: true })
      .bindPopup(name, { closeButton: false })
      .addTo(this.plan!);
  }

  /** From percent of the picture to its own pixels, as seen from its middle; up and to the right. */
  private place(x: number, y: number): LatLngTuple {
    const { width, height } = this.picture;
    return [((50 - y) / 100) * height, ((x - 50) / 100) * width];
  }
}

function drawIcon(color: string): HTMLElement {
  const pin = document.createElement('tx-icon');
  pin.setAttribute('name', 'location_on');
  pin.style.color = color || PIN_COLOR;
  return pin;
}

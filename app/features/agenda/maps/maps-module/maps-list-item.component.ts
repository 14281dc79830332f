import { Component, inject } from '@app/kit';
import type { VenueMap } from '../maps.models';
import template from './maps-list-item.component.html';
import style from './maps-list-item.component.css';

/** A map's entry in a list: a glance at it, and its name. */
@Component({ selector: 'txMapsListItem', inputs: { txMap: '<' }, template, style })
export class MapsListItemComponent {
  txMap!: VenueMap;

  private readonly $state = inject('$state');
  private readonly device = inject('device');
  private readonly routes = inject('MapsRoutes');

  getMap(): VenueMap {
    return this.txMap;
  }

  getMapId(): number {
    return this.txMap.id;
  }

  getMapImage(): string | null {
    return this.txMap.image;
  }

  getMapTitle(): string {
    return this.txMap.getTitle();
  }

  getModuleId(): number {
    return this.txMap.module;
  }

  /** A phone has an app for maps that can also lead there. */
  getMapLink(): string {
    const isOutside = this.device.isNative() && this.txMap.isGoogleMap();
    return (isOutside && this.txMap.checkMapLink()) || '';
  }

  onClick(): void {
    void this.$state.go(this.routes.MAP, { mapId: this.getMapId() });
  }
}

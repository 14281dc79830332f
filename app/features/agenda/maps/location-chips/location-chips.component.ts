import { Component, inject, later } from '@app/kit';
import { LocationsService, type Location } from '../locations.service';
import template from './location-chips.component.html';
import style from './location-chips.component.css';

/** Names places; those on a map open it: `<tx-location-chips locations="$ctrl.booth.location">`. */
@Component({ selector: 'txLocationChips', inputs: { locations: '<' }, template, style })
export class LocationChipsComponent {
  /** One id or several. */
  locations?: number | readonly number[] | null;

  private readonly $state = inject('$state');
  private readonly dialogs = later('$txDialog');
  private readonly places = inject(LocationsService);

  /** The places that are known. */
  get shown(): readonly Location[] {
    return this.places.query(this.getLocations());
  }

  getLocations(): readonly number[] {
    return this.locations == null ? [] : [this.locations].flat();
  }

  hasLocations(): boolean {
    return this.shown.length > 0;
  }

  isOnMap({ map_type, map }: Location): boolean {
    return !!map_type || !!map;
  }

  getClasses(location: Location): string {
    return this.isOnMap(location) ? '' : 'static-item';
  }

  /** The element around the names may open something else. */
  onClickOpenLocation({ id, map_type, map }: Location, event: Event): void {
    event.stopPropagation();
    if (map_type) this.open({ mapId: id });
    else if (map) this.open({ mapId: map, pindrops: [id] });
  }

  private open(params: { mapId: number; pindrops?: number[] }): void {
    this.dialogs().closeOpenDialog();
    void this.$state.go('app.map', params);
  }
}

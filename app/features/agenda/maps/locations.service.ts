import { derived, inject, Injectable } from '@app/kit';
import {
  Pindrop,
  StaticTextLocation,
  VenueMap,
  type MapRecord,
  type PindropRecord,
} from './maps.models';

/** A place that sessions, companies and booths name by its id: a map, a pin on one, or only a name. */
export interface Location {
  id: number;
  location_name: string;
  map_type?: MapRecord['map_type'];
  map?: PindropRecord['map'];
}

/** Maps, text locations and pins share one id space. */
@Injectable()
export class LocationsService {
  private readonly maps = inject(VenueMap).cache;
  private readonly texts = inject(StaticTextLocation).cache;
  private readonly pins = inject(Pindrop).cache;
  private readonly answers = derived(
    () => [this.maps.query(), this.texts.query(), this.pins.query()],
    () => new Map<string, readonly Location[]>(),
  );

  single(id: number): Location | undefined {
    return this.maps.single(id) ?? this.texts.single(id) ?? this.pins.single(id);
  }

  /** The known places of these ids, in their order: the very same list until a place changes. */
  query(ids: readonly number[] | undefined): readonly Location[] {
    const key = ids?.join() ?? '';
    const answers = this.answers();
    let places = answers.get(key);
    if (!places) {
      places = (ids ?? []).map((id) => this.single(id)).filter((place) => place !== undefined);
      answers.set(key, places);
    }
    return places;
  }

  /** Another object after each change of a place. */
  get version(): object {
    return this.answers();
  }
}

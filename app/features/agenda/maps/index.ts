// What other features use of maps.
export * from './location-chips/location-chips.component';
export * from './locations.service';

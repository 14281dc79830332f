// What other features use of maps.
export * from './locations.service';

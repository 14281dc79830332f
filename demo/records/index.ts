/**
 * One function a record type. Each gives a whole valid record, of which a caller names what matters:
 * `session({ remaining_places: 0 })`. Unless told otherwise, it belongs to the event "demo" and lies on
 * 5 May 2027.
 */
export * from './agenda';
export * from './directory';
export * from './event';
export * from './interaction';
export * from './ordering';
export * from './people';
export * from './social';

export * from './inject';
export * from './declare';
export * from './derived';
export * from './module';
export * from './framework';
export * from './lifetime';
export * from './zone';
export * from './polyfill.service';

import { inject, Injectable } from '@app/kit';
import { createAllCaches } from '../models/model';

/**
 * Records of many kinds in one object: each key is a cache's name, in any case and with or without an "s"
 * at its end.
 */
export type Bundle = Record<string, unknown>;

@Injectable()
export class ModelInjectorService {
  private readonly caches = inject('ResourceCache');

  constructor() {
    createAllCaches();
  }

  /** Stores a bundle's records in the event that it was asked for; see `push()` of the caches. */
  inject(bundle: Bundle, block?: string, asked?: number): void {
    for (const [key, records] of Object.entries(bundle)) {
      const cache = this.findCache(key.toLowerCase());
      if (!cache) console.log(`Could not resolve cache :  ${key}`);
      else if (!records) console.error('Cannot RESOLVE DATA!');
      else cache.push(records as object | object[], block, asked);
    }
  }

  private findCache(key: string) {
    return this.caches.getCaches().find((cache) => {
      const name = cache.getName()?.toLowerCase();
      return name === key || `${name}s` === key;
    });
  }
}

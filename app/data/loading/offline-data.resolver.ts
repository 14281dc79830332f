import type { Transition } from '@uirouter/angularjs';
import { inject, Injectable } from '@app/kit';
import { createAllCaches } from '../models/model';

/** Chooses the event that all caches show, and brings back what the device keeps of it. */
@Injectable()
export class OfflineDataResolver {
  private readonly offline = inject('$txOfflineCache');
  private readonly caches = inject('ResourceCache');

  constructor() {
    // A list whose cache is not there yet would be lost.
    createAllCaches();
  }

  resolve(transition: Pick<Transition, 'params'>): Promise<void> {
    const app = transition.params()['appUrl'] as string;
    this.offline.setBlock(app);
    return this.caches.loadOffline(app);
  }
}

import { Injectable, Injector, inject } from '@angular/core';
import { UpgradeModule } from '@angular/upgrade/static';
import type { ServiceName, Services } from './inject';

/** The newer layer's way to the older one, which starts later: ask when the service is needed. */
@Injectable({ providedIn: 'root' })
export class OlderLayer {
  private readonly injector = inject(Injector);

  get<K extends ServiceName>(name: K): Services[K] {
    const { $injector } = this.injector.get(UpgradeModule);
    if (!$injector) throw new Error(`'${name}' was asked for before the older layer has started.`);
    return $injector.get(name);
  }
}

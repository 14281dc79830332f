import { Injectable, Injector, inject } from '@angular/core';
import { UpgradeModule } from '@angular/upgrade/static';
import type { auto } from 'angular';
import {
  inject as olderInject,
  withInjector,
  type ServiceName,
  type Services,
  type Type,
} from './inject';

/** Angular's way to AngularJS, which starts later: ask when the service is needed. */
@Injectable({ providedIn: 'root' })
export class PolyfillService {
  private readonly injector = inject(Injector);

  get<K extends ServiceName>(name: K): Services[K] {
    return this.olderInjector(name).get(name);
  }

  getByClass<T>(type: Type<T>): T {
    return withInjector(this.olderInjector(type.name), () => olderInject(type));
  }

  private olderInjector(wanted: string): auto.IInjectorService {
    const { $injector } = this.injector.get(UpgradeModule);
    if (!$injector) throw new Error(`${wanted} was asked for before the older layer has started.`);
    return $injector as auto.IInjectorService;
  }
}

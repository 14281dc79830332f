import type { Observable } from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import type { Module } from './modules.models';

/** Follows the module that the state gives, and frames its latest record. */
@Component({
  selector: 'txModuleOutlet',
  inputs: { module: '<' },
  template: '<tx-module ng-if="$ctrl.latest" module="$ctrl.latest"></tx-module>',
})
export class ModuleOutletComponent {
  module!: Observable<Module>;
  latest?: Module;
  private readonly life = lifetime();

  $onInit(): void {
    this.life.follow(this.module, (module) => (this.latest = module));
  }
}

/** The frame in which a module's own screen stands: it names the screen to those who hear it. */
@Component({
  selector: 'txModule',
  inputs: { module: '<' },
  template: `
    <div
      tx-analytics
      tx-analytics-label="module"
      tx-analytics-label-value="{{ $ctrl.module.id }}"
      tx-analytics-on="view"
    >
      <h1 class="tx-visually-hidden">{{ $ctrl.module.name }}</h1>
      <ui-view ng-if="$ctrl.module" data-module-id="{{ $ctrl.module.id }}"></ui-view>
    </div>
  `,
})
export class ModuleComponent {
  module!: Module;
  private readonly navigation = inject('$txNavigation');

  $onInit(): void {
    this.navigation.stamp();
  }

  getModule(): Module {
    return this.module;
  }
}

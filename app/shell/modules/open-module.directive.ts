import { withTimeout } from 'es-toolkit';
import { Directive, inject, later } from '@app/kit';
import type { Condition } from '@app/data/cache/resource-cache';
import { LATE } from '@app/data/loading/throttle';
import { SidebarLeftService } from '@app/shared/frame/drawers/sidebars';
import type { AnalyticsDirective } from '../analytics/analytics.directive';
import { $txDirectlinkModule } from '../directlink/directlink.models';
import { ModulesRoutes } from '../routing/routes';
import { Module } from './modules.models';

/** Only the last tap counts. */
let taps = 0;

/** `tx-open-module="id"`: a tap opens that module. A condition opens the first module that matches. */
@Directive({
  selector: 'txOpenModule',
  inputs: { wanted: '<txOpenModule' },
  require: { txAnalytics: '?^^txAnalytics' },
})
export class OpenModuleDirective {
  wanted?: number | Condition;
  txAnalytics?: AnalyticsDirective | null;
  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly Directlink = inject($txDirectlinkModule);
  private readonly Module = inject(Module);
  private readonly actions = inject('$txActionsService');
  private readonly element = inject('$element');
  private readonly errors = inject('$txUserErrorHandler');
  private readonly failures = later('$txFailures');
  private readonly menu = inject(SidebarLeftService);

  $onInit(): void {
    this.element.on('click', () => this.open());
  }

  private open(): void {
    taps++;
    const { wanted } = this;
    if (!wanted) return;
    const { cache } = this.Module;
    const module = typeof wanted === 'object' ? cache.query(wanted)[0] : cache.single(wanted);
    if (!module) {
      this.errors.show(this.$translate.instant('UNAVAILABLE_MODULE_TOAST'));
      return;
    }
    // The menu closes also when nothing else changes: the module may be on show already.
    void this.menu.close();
    if (module.type === 'directlink') this.runActions(module);
    else void this.$state.go(ModulesRoutes.APP_MODULE, { id: module.id });
  }

  /** A direct link has no screen. */
  private runActions({ app, id }: Module): void {
    this.txAnalytics?.createAnalytics({
      label: 'modules',
      label_value: id,
      event: 'CLICK',
      parent: this.txAnalytics.getAnalytics(),
    });
    const { cache } = this.Directlink;
    const run = () => this.actions.onClickAction(cache.single(id)?.actions);
    if (cache.single(id)) {
      run();
      return;
    }
    // Right after a start its settings may still be on their way. Whoever has gone elsewhere by then stays there.
    const [tap, { href }] = [taps, location];
    const isAwaited = () => tap === taps && href === location.href;
    const settings = cache.take(this.Directlink.get({ app, module: id }).$promise, app);
    withTimeout(async () => settings, LATE).then(
      () => isAwaited() && run(),
      (failure) => isAwaited() && this.failures().tell(failure),
    );
  }
}

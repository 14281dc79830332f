import { angular, configure, inject, Injectable } from '@app/kit';
import { ModuleSettingsResolver } from '@app/shell/modules/module-settings.resolver';
import { getResolverAsResolve } from '@app/shell/routing/resolver';
import { $txHtmlModule, type HtmlModuleRecord } from './html.models';

@Injectable()
export class HtmlModuleStartupResolver extends ModuleSettingsResolver<HtmlModuleRecord> {
  protected readonly Model = inject($txHtmlModule);
}

/** A page that the organiser wrote. */
export const HtmlModule = angular.module('tarvix.components.html-ng1', []);

configure(HtmlModule, () => {
  inject('$txBootstrapperProvider').module($txHtmlModule, 'html');
  inject('$stateProvider').state({
    name: 'app.modules.html',
    url: '/html',
    component: 'txHtmlModule',
    resolve: { settings: getResolverAsResolve(HtmlModuleStartupResolver) },
    lazyLoad: () => import('./html-module/html-module.component'),
  });
});

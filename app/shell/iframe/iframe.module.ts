import { angular, configure, constant, inject, Injectable } from '@app/kit';
import { ModuleSettingsResolver } from '@app/shell/modules/module-settings.resolver';
import { getResolverAsResolve } from '@app/shell/routing/resolver';
import { $txIframeModule, type IframeModuleRecord } from './iframe.models';

declare module '@app/kit' {
  interface Services {
    IframeRoutes: typeof IframeRoutes;
  }
}

export const IframeRoutes = constant('IframeRoutes', { IFRAME_MODULE: 'app.modules.iframe' });

@Injectable()
export class IframeModuleStartupResolver extends ModuleSettingsResolver<IframeModuleRecord> {
  protected readonly Model = inject($txIframeModule);
}

/** Another site's page inside the app's frame. */
export const IframeModule = angular.module('tarvix.components.iframe', []);

configure(IframeModule, () => {
  inject('$stateProvider').state({
    name: IframeRoutes.IFRAME_MODULE,
    url: '/iframe',
    component: 'txIframeModule',
    resolve: { settings: getResolverAsResolve(IframeModuleStartupResolver) },
    lazyLoad: () => import('./iframe-module/iframe-module.component'),
  });
});

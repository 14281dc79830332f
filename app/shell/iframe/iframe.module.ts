import { angular, configure, constant, inject } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    IframeRoutes: typeof IframeRoutes;
  }
}

export const IframeRoutes = constant('IframeRoutes', { IFRAME_MODULE: 'app.modules.iframe' });

/** Another site's page inside the app's frame. */
export const IframeModule = angular.module('tarvix.components.iframe', []);

configure(IframeModule, () => {
  inject('$stateProvider').state({
    name: IframeRoutes.IFRAME_MODULE,
    url: '/iframe',
    component: 'txIframeModule',
    lazyLoad: () => import('./iframe-module/iframe-module.component'),
  });
});

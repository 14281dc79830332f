import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    IframeRoutes: typeof IframeRoutes;
  }
}

export const IframeRoutes = constant('IframeRoutes', { IFRAME_MODULE: 'app.modules.iframe' });

export const iframeStates: Ng1StateDeclaration[] = [
  {
    name: IframeRoutes.IFRAME_MODULE,
    url: '/iframe',
    component: 'txIframeModule',
    lazyLoad: () => import('./screens'),
  },
];

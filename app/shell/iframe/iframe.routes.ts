import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '../modules/module-types';

declare module '@app/kit' {
  interface Services {
    IframeRoutes: typeof IframeRoutes;
  }
}

export const IframeRoutes = constant('IframeRoutes', { IFRAME_MODULE: moduleState('iframe').name });

export const iframeStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('iframe'),
    component: 'txIframeModule',
    lazyLoad: () => import('./screens'),
  },
];

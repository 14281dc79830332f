import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '../modules/module-types';

declare module '@app/kit' {
  interface Services {
    PortalRoutes: typeof PortalRoutes;
  }
}

export const PortalRoutes = constant('PortalRoutes', {
  PORTAL: moduleState('portal').name,
  PORTAL_APP_INFO: 'app.portal-app',
});

const lazyLoad = () => import('./screens');

const asNumber = (param: string) => [
  '$transition$',
  (transition: Transition) => parseInt(transition.params()[param] as string, 10),
];

export const portalStates: Ng1StateDeclaration[] = [
  { ...moduleState('portal'), component: 'txPortalModule', lazyLoad },
  {
    name: PortalRoutes.PORTAL_APP_INFO,
    url: '/portal-app/:moduleId/:appId',
    component: 'txPortalInfo',
    lazyLoad,
    resolve: { appId: asNumber('appId'), moduleId: asNumber('moduleId') },
  },
];

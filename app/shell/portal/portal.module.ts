import type { Transition } from '@uirouter/angularjs';
import { angular, configure, inject } from '@app/kit';
import { $txPortalModule } from './portal.models';
import { PortalRoutes } from './portal.routes';
import './portal.service';

/** A list of other events, which the attendee enters from here. */
export const PortalModule = angular.module('tarvix.components.portal', []);

const loadScreens = () => import('./screens');

configure(PortalModule, () => {
  inject('$txBootstrapperProvider').module($txPortalModule, 'portal');
  inject('$stateProvider')
    .state({
      name: PortalRoutes.PORTAL,
      url: '/portal',
      component: 'txPortalModule',
      lazyLoad: loadScreens,
    })
    .state({
      name: PortalRoutes.PORTAL_APP_INFO,
      url: '/portal-app/:moduleId/:appId',
      component: 'txPortalInfo',
      lazyLoad: loadScreens,
      resolve: { appId: asNumber('appId'), moduleId: asNumber('moduleId') },
    });
});

function asNumber(param: string) {
  return [
    '$transition$',
    (transition: Transition) => parseInt(transition.params()[param] as string, 10),
  ];
}

import { angular, configure, inject } from '@app/kit';
import { isNative } from '@app/data/device/native';
import { ContainerRoutes } from './container.routes';

/** The phone build that serves all events. */
export const ContainerModule = angular.module('tarvix.components.container', []);

configure(ContainerModule, () => {
  // On the web this address belongs to an event that may be named so.
  if (!isNative()) return;
  inject('$stateProvider').state({
    name: ContainerRoutes.APP_CONTAINER,
    url: '/container',
    component: 'txContainer',
    lazyLoad: () => import('./container/container.component'),
  });
});

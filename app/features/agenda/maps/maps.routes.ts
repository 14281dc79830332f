import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    MapsRoutes: typeof MapsRoutes;
  }
}

export const MapsRoutes = constant('MapsRoutes', {
  MAP_MODULE: moduleState('map').name,
  MAP: 'app.map',
});

const lazyLoad = () => import('./screens');

export const mapsStates: Ng1StateDeclaration[] = [
  { ...moduleState('map'), component: 'txMapsModule', lazyLoad },
  {
    name: MapsRoutes.MAP,
    url: '/map/:mapId?pindrops',
    component: 'txMap',
    lazyLoad,
    resolve: {
      mapId: ['$transition$', (to: Transition) => Number(to.params()['mapId'])],
      pindrops: ['$transition$', (to: Transition) => to.params()['pindrops'] as unknown],
    },
  },
];

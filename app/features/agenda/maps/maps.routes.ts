import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    MapsRoutes: typeof MapsRoutes;
  }
}

export const MapsRoutes = constant('MapsRoutes', {
  MAP_MODULE: 'app.modules.map',
  MAP: 'app.map',
});

const lazyLoad = () => import('./screens');

export const mapsStates: Ng1StateDeclaration[] = [
  { name: MapsRoutes.MAP_MODULE, url: '/map', component: 'txMapsModule', lazyLoad },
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

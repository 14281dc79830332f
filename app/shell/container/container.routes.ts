import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    ContainerRoutes: typeof ContainerRoutes;
  }
}

export const ContainerRoutes = constant('ContainerRoutes', { APP_CONTAINER: 'container' });

export const containerStates: Ng1StateDeclaration[] = [
  {
    name: ContainerRoutes.APP_CONTAINER,
    url: '/container',
    component: 'txContainer',
    lazyLoad: () => import('./screens'),
  },
];

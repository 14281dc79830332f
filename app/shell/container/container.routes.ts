import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    ContainerRoutes: typeof ContainerRoutes;
  }
}

export const ContainerRoutes = constant('ContainerRoutes', { APP_CONTAINER: 'container' });

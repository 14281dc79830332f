import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    AlertRoutes: typeof AlertRoutes;
  }
}

export const AlertRoutes = constant('AlertRoutes', { ALERTS_LIST: 'app.user.alerts' } as const);

export const alertStates: Ng1StateDeclaration[] = [
  {
    name: AlertRoutes.ALERTS_LIST,
    url: '/alerts',
    component: 'txUserAlerts',
    lazyLoad: () => import('./screens'),
  },
];

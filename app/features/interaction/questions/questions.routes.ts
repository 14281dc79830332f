import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    QandaRoutes: typeof QandaRoutes;
  }
}

export const QandaRoutes = constant('QandaRoutes', {
  QANDA_MODULE: moduleState('qanda').name,
  QANDA: 'app.qanda',
});

const lazyLoad = () => import('./screens');

export const questionsStates: Ng1StateDeclaration[] = [
  { ...moduleState('qanda'), component: 'txQandaModule', lazyLoad },
  {
    name: QandaRoutes.QANDA,
    url: '/qanda/:qandaId',
    component: 'txQanda',
    lazyLoad,
    resolve: {
      qandaId: ['$transition$', (to: Transition) => parseInt(to.params()['qandaId'] as string, 10)],
    },
  },
];

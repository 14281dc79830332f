import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { SurveyRoutes } from '@app/features/interaction/surveys/surveys.routes';
import { moduleState } from '@app/shell/modules/module-types';

const lazyLoad = () => import('./screens');

export const livePollingStates: Ng1StateDeclaration[] = [
  { ...moduleState('livepolling'), component: 'txLivepollingModule', lazyLoad },
  {
    name: SurveyRoutes.LIVE_POLLING,
    url: '/live-polling/:livePollGroupId',
    component: 'txLivePoll',
    lazyLoad,
    resolve: {
      livePollGroupId: [
        '$transition$',
        (to: Transition) => parseInt(to.params()['livePollGroupId'] as string, 10),
      ],
    },
  },
];

import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    GamificationRoutes: typeof GamificationRoutes;
  }
}

const { name: game } = moduleState('challenge');

export const GamificationRoutes = constant('GamificationRoutes', {
  GAMIFICATION_MODULE: game,
  GAMIFICATION_MODULE_INCOMPLETE: `${game}.incomplete`,
  GAMIFICATION_MODULE_COMPLETE: `${game}.complete`,
  GAMIFICATION_MODULE_INFO: `${game}.info`,
  GAMIFICATION_MODULE_LEADERBOARD: `${game}.leaderboard`,
  CHALLENGE: 'app.challenge',
  CHALLENGE_RESPONSE: 'app.challenge-response',
});

const lazyLoad = () => import('./screens');

const challengeId = [
  '$transition$',
  (to: Transition) => {
    const id = parseInt(to.params()['challengeId'] as string, 10);
    return Number.isNaN(id) ? undefined : id;
  },
];

export const challengesStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('challenge'),
    component: 'txGamificationModule',
    redirectTo: GamificationRoutes.GAMIFICATION_MODULE_INCOMPLETE,
    lazyLoad,
  },
  {
    name: GamificationRoutes.GAMIFICATION_MODULE_INCOMPLETE,
    url: '/incomplete',
    component: 'txGamificationModuleIncomplete',
  },
  {
    name: GamificationRoutes.GAMIFICATION_MODULE_COMPLETE,
    url: '/complete',
    component: 'txGamificationModuleCompleted',
  },
  {
    name: GamificationRoutes.GAMIFICATION_MODULE_INFO,
    url: '/info',
    component: 'txGamificationModuleInfo',
  },
  {
    name: GamificationRoutes.GAMIFICATION_MODULE_LEADERBOARD,
    url: '/leaderboard',
    component: 'txGamificationModuleLeaderboard',
  },
  {
    name: GamificationRoutes.CHALLENGE,
    url: '/challenge/:challengeId',
    component: 'txChallenge',
    resolve: { challengeId },
    lazyLoad,
  },
  {
    name: GamificationRoutes.CHALLENGE_RESPONSE,
    url: '/response?challengeId',
    component: 'txChallengeResponse',
    // An answer is no part of an address.
    params: { response: null, attempts: null },
    resolve: {
      challengeId,
      response: ['$transition$', (to: Transition) => to.params()['response'] as unknown],
      attempts: ['$transition$', (to: Transition) => to.params()['attempts'] as unknown],
    },
    lazyLoad,
  },
];

import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import './challenges-fetcher.service';
import {
  $txChallengeAttempt,
  $txChallengeModule,
  $txCompletedChallenges,
} from './challenges.models';
import { challengesStates } from './challenges.routes';

export const challengesModule = angular.module('tarvix.components.gamification', []);

configure(challengesModule, () => {
  inject('$txBootstrapperProvider')
    .auth($txCompletedChallenges, $txChallengeAttempt)
    .module($txChallengeModule, 'challenge');
  registerStates(challengesStates);
});

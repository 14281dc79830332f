import { angular, configure, inject } from '@app/kit';
import './challenges-fetcher.service';
import {
  $txChallengeAttempt,
  $txChallengeModule,
  $txCompletedChallenges,
} from './challenges.models';

export const challengesModule = angular.module('tarvix.components.gamification', []);

configure(challengesModule, () =>
  inject('$txBootstrapperProvider')
    .auth($txCompletedChallenges, $txChallengeAttempt)
    .module($txChallengeModule, 'challenge'),
);

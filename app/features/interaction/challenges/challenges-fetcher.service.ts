import { inject, Injectable } from '@app/kit';
import {
  $txChallenge,
  $txChallengeAttempt,
  $txChallengeModule,
  $txCompletedChallenges,
} from './challenges.models';

declare module '@app/kit' {
  interface Services {
    $txGamificationService: ChallengesFetcherService;
  }
}

/** Players look at their attempts again after each answer. */
const ATTEMPTS_WINDOW = 1000;

@Injectable('$txGamificationService')
export class ChallengesFetcherService {
  private readonly resources = inject('$txResourceService');

  readonly fetchChallengeModule = this.resources.curryModuleResourceFetcher(
    inject($txChallengeModule),
  );
  readonly fetchChallenges = this.resources.curryQueryResourceFetcher(inject($txChallenge));
  readonly fetchChallengeAttempts = this.resources.curryQueryResourceFetcher(
    inject($txChallengeAttempt),
    ATTEMPTS_WINDOW,
  );
  readonly fetchCompletedChallenges = this.resources.curryQueryResourceFetcher(
    inject($txCompletedChallenges),
  );
}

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

/** For how long one answer about what a player has done serves: they look at it after each code, maybe elsewhere. */
const ANSWERS_WINDOW = 1000;

@Injectable('$txGamificationService')
export class ChallengesFetcherService {
  private readonly resources = inject('$txResourceService');

  readonly fetchChallengeModule = this.resources.curryModuleResourceFetcher(
    inject($txChallengeModule),
  );
  readonly fetchChallenges = this.resources.curryQueryResourceFetcher(inject($txChallenge));
  readonly fetchChallengeAttempts = this.resources.curryQueryResourceFetcher(
    inject($txChallengeAttempt),
    ANSWERS_WINDOW,
  );
  readonly fetchCompletedChallenges = this.resources.curryQueryResourceFetcher(
    inject($txCompletedChallenges),
    ANSWERS_WINDOW,
  );
}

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

/** What a player has solved is asked for after each answer: it may have been in another browser. */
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

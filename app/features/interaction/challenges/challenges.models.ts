import type { IHttpPromise } from 'angular';
import { model, type ActionCall, type Entity } from '@app/data/models/model';
import type { DateTimeText, ContentOrderingSettings, NumberedRecord } from '@app/data/record';
import { inject } from '@app/kit';

export interface ChallengeRecord {
  id: number;
  module: number;
  title: string;
  /** Rich text. */
  description: string;
  image?: string | null;
  points_awarded: number;
  /** 0: any number. */
  attempts_limit: number;
  hidden: boolean;
  closed: boolean;
}

export interface AttemptRecord {
  id: number;
  person: number;
  challenge: number;
}

/** Points that the signed-in person has got. */
export interface CompletedChallengeRecord {
  id: number;
  /** null: given by the organiser. */
  challenge: number | null;
  date_created: DateTimeText;
  points_scored: number;
  /** Lists leave it out: they hold the attendee's own. */
  person?: number;
}

export interface ChallengeModuleRecord {
  id: number;
  module: number;
  challenges: number[];
  challenge_ordering: ContentOrderingSettings;
  share_stats_for_all: boolean;
  allow_answer_all: boolean;
  /** Rich text. */
  presenter_blurb: string;
}

export interface LeaderboardEntry {
  score: number;
  last_correct_answer_time: DateTimeText;
  person_inline: {
    id: number;
    first_name: string;
    last_name: string;
    app_picture: string | null;
  } | null;
}

export interface PlayingStatus {
  playing: boolean;
}

export type Challenge = Entity<ChallengeRecord>;
export type CompletedChallenge = Entity<CompletedChallengeRecord>;
export type ChallengeModule = Entity<ChallengeModuleRecord>;

const CODE = 'apps/:app/challenges/:id/code/';
const TRY_CODE = 'apps/:app/modules/:module/challenge/try-code/';

/** `post({}, { app, id, code, noToast })` answers a challenge. */
type ChallengeCalls = { post: ActionCall<CompletedChallenge> };

export const $txChallenge = model<ChallengeRecord, unknown, ChallengeCalls>('$txChallenge', {
  path: 'apps/:app/challenges/:id/',
  cache: 'challenge',
  actions: { post: { method: 'POST', path: CODE } },
});

interface ChallengeModuleCalls {
  /** Tries one code against all challenges of the module, and gives those that it has completed. */
  attemptAll(
    app: string,
    module: number,
    code: string | undefined,
  ): IHttpPromise<CompletedChallengeRecord | CompletedChallengeRecord[] | null>;
  reset(app: string, module: number): IHttpPromise<unknown>;
  isPersonPlaying(app: string, module: number, person: number): IHttpPromise<PlayingStatus>;
}

export const $txChallengeModule = model<ChallengeModuleRecord, unknown, ChallengeModuleCalls>(
  '$txChallengeModule',
  {
    path: 'apps/:app/modules/:module/challenge/',
    cache: 'challengemodule',
    id: 'module',
    refuse: { create: 'Explicit ChallengeModule creation is not allowed!' },
    statics: () => {
      const $http = inject('$http');
      const api = inject('TarvixApi');
      const game = 'apps/:app/modules/:module/challenge/';
      return {
        attemptAll: (app, module, code) =>
          $http.post(api.url(TRY_CODE, { app, module }), { code }, { noToast: true }),
        reset: (app, module) => $http.post(api.url(`${game}reset/`, { app, module }), undefined),
        isPersonPlaying: (app, module, person) =>
          $http.get(api.url(`${game}person-is-playing/:person/`, { app, module, person })),
      };
    },
  },
);

interface AttemptCalls {
  attempt: ActionCall<CompletedChallenge>;
  attemptAll: ActionCall<CompletedChallenge[]>;
}

export const $txChallengeAttempt = model<AttemptRecord, unknown, AttemptCalls>(
  '$txChallengeAttempt',
  {
    path: 'apps/:app/challenge-attempts/:id/',
    cache: 'challengeattempt',
    owners: ({ person }) => [person],
    actions: {
      attempt: { method: 'POST', path: CODE },
      attemptAll: { method: 'POST', path: TRY_CODE, isList: true },
    },
  },
);

export const $txCompletedChallenges = model<CompletedChallengeRecord>('$txCompletedChallenges', {
  path: 'apps/:app/completed-challenges/:id/',
  cache: 'completed-challenge',
  owners: ({ person }) => [person],
});

export const $txChallengeLeaderboard = model<NumberedRecord>('$txChallengeLeaderboard', {
  path: 'apps/:app/modules/:module/challenge/leaderboard/',
  cache: 'challengeleaderboard',
});

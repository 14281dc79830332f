import { model } from '@app/data/models/model';
import type {
  DateTimeText,
  EventRecord,
  ContentOrderingSettings,
  NumberedRecord,
} from '@app/data/record';

export interface ChallengeRecord extends EventRecord {
  id: number;
  module: number;
  title: string;
  /** Rich text. */
  description: string;
  image: string | null;
  points_awarded: number;
  /** 0: any number. */
  attempts_limit: number;
  hidden: boolean;
  closed: boolean;
}

export interface AttemptRecord extends EventRecord {
  id: number;
  person: number;
  challenge: number;
}

/** Points that the signed-in person has got. */
export interface CompletedChallengeRecord extends EventRecord {
  id: number;
  /** null: given by the organiser. */
  challenge: number | null;
  date_created: DateTimeText;
  points_scored: number;
}

export interface ChallengeModuleRecord extends EventRecord {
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
  };
}

export const $txChallenge = model<ChallengeRecord>('$txChallenge', {
  path: 'apps/:app/challenges/:id/',
  cache: 'challenge',
});

export const $txChallengeModule = model<ChallengeModuleRecord>('$txChallengeModule', {
  path: 'apps/:app/modules/:module/challenge/',
  cache: 'challengemodule',
  id: 'module',
  refuse: { create: 'Explicit ChallengeModule creation is not allowed!' },
});

export const $txChallengeAttempt = model<AttemptRecord>('$txChallengeAttempt', {
  path: 'apps/:app/challenge-attempts/:id/',
  cache: 'challengeattempt',
});

export const $txCompletedChallenges = model<CompletedChallengeRecord>('$txCompletedChallenges', {
  path: 'apps/:app/completed-challenges/:id/',
  cache: 'completed-challenge',
});

export const $txChallengeLeaderboard = model<NumberedRecord>('$txChallengeLeaderboard', {
  path: 'apps/:app/modules/:module/challenge/leaderboard/',
  cache: 'challengeleaderboard',
});

import type { DateTimeText, EventRecord, OrderingSettings } from '@app/data/record';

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
  challenge_ordering: OrderingSettings;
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

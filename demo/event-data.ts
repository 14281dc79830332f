import type { AppRecord } from '@app/data/app/app.models';
import type { DateTimeText } from '@app/data/record';
import type { RecordKey, RecordTypes } from './catalogue';

/** Everything that one event consists of when the demo starts. */
export interface EventData {
  app: AppRecord;
  /**
   * Posts and comments name their author by id, and a post's `comments` are empty here: answers are
   * put together from these lists.
   */
  records: { [T in RecordKey]: RecordTypes[T][] };
  /** By person id. Only one's own profile shows these: the records of people leave them empty. */
  ownLists: Map<number, OwnLists>;
  game: GameData;
  terms: Terms | null;
  /** User names. */
  termsAcceptedBy: string[];
  passcode: string | null;
  identityProviders: IdentityProvider[];
  /** Free places by session id, for the sessions that have a capacity. */
  remainingPlaces: Map<number, number>;
  /** People modules whose list visitors may not see. */
  closedPeopleModules: number[];
  /** The demo's file behind a document, by document id: "programme.pdf" is served as /files/programme.pdf. */
  files: Map<number, string>;
}

export interface OwnLists {
  personal_agenda: number[];
  read_alerts: number[];
  archived_alerts: number[];
}

export interface GameData {
  /** By challenge id. */
  codes: Map<number, string>;
  /** Whose completed challenge a record is: person ids by record id. */
  completedBy: Map<number, number>;
  players: Player[];
}

export interface Player {
  person: number;
  score: number;
  lastCorrectAnswer: DateTimeText;
}

export interface Terms {
  synopsis: string;
  terms: string;
}

export interface IdentityProvider {
  label: string;
  login_url: string;
  logo_image: string | null;
  image: string | null;
}

/** Signs in to every event. The person's record in an event has the user name in `user`. */
export interface Account {
  id: number;
  username: string;
  email: string;
  password: string;
  valid_email: boolean;
}

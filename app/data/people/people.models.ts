import type { EventRecord } from '../record';

/** Somebody who takes part in an event. */
export interface PersonRecord extends EventRecord {
  id: number;
  /** The user name. */
  user: string;
  title: string;
  first_name: string;
  last_name: string;
  job_title: string;
  company: string;
  email: string;
  phone: string;
  website: string;
  address: string;
  location: string;
  /** Rich text. */
  about: string;
  /** The picture that the person has chosen. */
  picture: string | null;
  /** The picture that lists show. */
  app_picture: string | null;
  documents: number[];
  peoplegroups: string[];
  chat_enabled: boolean;
  chat_email_enabled: boolean;
  meetings_can_invite: boolean;
  meetings_can_be_invited: boolean;
  show_email: boolean;
  show_phone: boolean;
  show_in_people_modules: boolean;
  challenge_score: number;
  /** Session ids. This and the two next lists are filled in one's own profile only. */
  personal_agenda: number[];
  read_alerts: number[];
  archived_alerts: number[];
}

/** What a person's record has in lists. */
export type PersonListField =
  'id' | 'first_name' | 'last_name' | 'app_picture' | 'job_title' | 'title' | 'company';

export interface PeopleGroupRecord extends EventRecord {
  uuid: string;
  label: string;
}

/** Which fields of a person others may see. */
export interface PeopleVisibilityRecord extends EventRecord {
  title: boolean;
  first_name: boolean;
  last_name: boolean;
  job_title: boolean;
  company: boolean;
  email: boolean;
  phone: boolean;
  website: boolean;
  address: boolean;
  location: boolean;
  about: boolean;
  picture: boolean;
  show_email: boolean;
}

export type SocialSite =
  'linkedin' | 'twitter' | 'facebook' | 'googleplus' | 'snapchat' | 'instagram' | 'youtube';

export interface SocialInfoRecord extends EventRecord {
  uuid: string;
  /** The person's id. */
  profile: number;
  site: SocialSite;
  /** Names or addresses, separated by commas. */
  info: string;
}

export interface PeopleModuleRecord extends EventRecord {
  id: number;
  module: number;
  people_display: 'all' | 'people' | 'peoplegroups';
  people: number[];
  peoplegroups: string[];
}

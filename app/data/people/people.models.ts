import type { IHttpPromise } from 'angular';
import { constant, inject } from '@app/kit';
import { flagToggle, type FlagToggle } from '../models/flags';
import { model, type ActionCall, type Entity } from '../models/model';
import type { EventRecord } from '../record';

/** Somebody who takes part in an event. */
export interface PersonRecord extends EventRecord {
  id: number;
  /** A name or a number; some servers leave it out. Who is signed in tells `$txAuthToken`. */
  user?: string | number;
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
  /** Where it is missing, the profile offers no such choice. */
  chat_email_enabled?: boolean;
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

export interface PeopleModuleRecord {
  module: number;
  people_display: 'all' | 'people' | 'peoplegroups';
  people: number[];
  peoplegroups: string[];
}

/** How a person is named, from the parts that are there. */
export function fullName(...parts: readonly (string | null | undefined)[]): string {
  const known = parts.map((part) => part?.trim());
  return known.filter(Boolean).join(' ');
}

export function initials(first?: string | null, last?: string | null): string {
  return `${first?.[0] ?? ' '}${last?.[0] ?? ' '}`.trim().toUpperCase();
}

interface Named {
  getFullName(): string;
  getInitials(): string;
  getTitle(): string;
}

const named = {
  getFullName(this: PersonRecord) {
    return fullName(this.first_name, this.last_name);
  },
  getInitials(this: PersonRecord) {
    return initials(this.first_name, this.last_name);
  },
  getTitle(this: PersonRecord) {
    return fullName(this.first_name, this.last_name);
  },
};

interface PersonMethods extends Named {
  /** The person's total, or what these attempts scored. */
  getChallengeScore(attempts?: readonly { points_scored: number }[], total?: boolean): number;
}

/** A person of an event: an attendee, a speaker, an exhibitor's contact. */
export type Person = Entity<PersonRecord, PersonMethods>;

/** For answers that come late: ids repeat between events, and somebody else may have signed in. */
export function isSamePerson(now: Person | undefined, asked: Person | undefined): now is Person {
  return !!now && now.id === asked?.id && now.app === asked.app;
}

interface PeopleCalls {
  queryByModule: ActionCall<Person[]>;
  /** The signed-in user's own record. */
  getProfile: ActionCall<Person>;
  getProfileQuietly: ActionCall<Person>;
  updateProfile: ActionCall<Person>;
  getFullName: typeof fullName;
  getInitials: typeof initials;
  getFields(): typeof PEOPLE_FIELDS;
  setPersonScore(app: string, id: number, score: number): IHttpPromise<unknown>;
}

/** The further fields of a person, and the input that each takes. */
export const PEOPLE_FIELDS = constant('PEOPLE_FIELDS', [
  { key: 'about', type: 'wysiwyg' },
  { key: 'address', type: 'paragraph' },
  { key: 'email', type: 'email' },
  { key: 'location', type: 'text' },
  { key: 'phone', type: 'tel' },
  { key: 'website', type: 'url' },
] as const);

/** What lists ask for. */
export const LIST_FIELDS = 'fields=id,first_name,last_name,app_picture,job_title,title,company';

const PROFILE = 'apps/:app/edit-profile/';

export const People = model<PersonRecord, PersonMethods, PeopleCalls>('People', {
  path: 'apps/:app/peoples/:id/',
  cache: 'people',
  actions: {
    query: { method: 'GET', path: `apps/:app/peoples/?${LIST_FIELDS}`, isList: true },
    queryByModule: {
      method: 'GET',
      path: `apps/:app/modules/:module/people/peoples/?${LIST_FIELDS}`,
      isList: true,
    },
    getProfile: { method: 'GET', path: PROFILE },
    getProfileQuietly: { method: 'GET', path: PROFILE, noToast: true },
    updateProfile: { method: 'PATCH', path: PROFILE },
  },
  methods: () => ({
    ...named,
    getChallengeScore(attempts = [], total = false) {
      if (total) return this.challenge_score;
      return attempts.reduce((sum, { points_scored }) => sum + points_scored, 0);
    },
  }),
  statics: () => {
    const $http = inject('$http');
    const api = inject('TarvixApi');
    return {
      getFullName: fullName,
      getInitials: initials,
      getFields: () => PEOPLE_FIELDS,
      setPersonScore: (app, id, score) =>
        $http.post(api.url('apps/:app/peoples/:id/score/', { app, id }), {
          score,
        }),
    };
  },
});

/** The short form for long lists. */
export const SlimPeople = model<PersonRecord, Named>('SlimPeople', {
  path: 'apps/:app/peoples/slim/',
  cache: 'slim-people',
  messages: 'people',
  refuse: { save: 'Saving not allowed on slim endpoints' },
  methods: () => named,
});

export const PeopleGroup = model<PeopleGroupRecord, { getTitle(): string }>('PeopleGroup', {
  path: 'apps/:app/peoplegroups/:uuid/',
  cache: 'peoplegroup',
  id: 'uuid',
  methods: () => ({
    getTitle() {
      return this.label;
    },
  }),
});

export const SocialInfo = model<SocialInfoRecord>('SocialInfo', {
  path: 'apps/:app/social-info/:uuid/',
  cache: 'socialinfo',
  id: 'uuid',
});

export const PeopleModule = model<
  PeopleModuleRecord,
  unknown,
  { VIEW_TYPE_LIST: 'list'; VIEW_TYPE_GRID: 'grid' }
>('PeopleModule', {
  path: 'apps/:app/modules/:module/people/',
  cache: 'peoplemodule',
  id: 'module',
  actions: { save: { method: 'PATCH' } },
  refuse: { create: 'Explicit PeopleModule creation is not allowed!' },
  statics: () => ({ VIEW_TYPE_LIST: 'list', VIEW_TYPE_GRID: 'grid' }),
});

const EDITABLE_FIELDS = [
  'email',
  'company',
  'job_title',
  'title',
  'first_name',
  'last_name',
  'location',
  'about',
  'address',
  'phone',
  'website',
  'picture',
] as const;

export const PeopleVisibility = model<
  PeopleVisibilityRecord,
  FlagToggle<PeopleVisibilityRecord>,
  { getEditableFields(): typeof EDITABLE_FIELDS }
>('PeopleVisibility', {
  path: 'apps/:app/peoplevisibility/',
  cache: 'peoplevisibility',
  id: 'app',
  methods: () => ({ toggle: flagToggle('apps/:app/peoplevisibility/') }),
  statics: () => ({ getEditableFields: () => EDITABLE_FIELDS }),
});

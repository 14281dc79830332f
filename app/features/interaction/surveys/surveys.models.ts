import type { IHttpPromise, IPromise } from 'angular';
import type { ResourceCache } from '@app/data/cache/resource-cache';
import { dates, type WithDates } from '@app/data/models/dates';
import { namedHere } from '@app/data/models/named-here';
import {
  model,
  type ActionCall,
  type Entity,
  type ModelClass,
  type OwnersOf,
} from '@app/data/models/model';
import type {
  DateTimeText,
  EventRecord,
  ContentOrderingSettings,
  NumberedRecord,
} from '@app/data/record';

import { inject } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    PollResponse: ModelClass<WithDates<PollResponseRecord, 'created'>>;
  }
}

/** A survey or, with a `livepollgroup`, the questions of a live poll. */
export interface PollGroupRecord extends EventRecord {
  id: number;
  title: string;
  login_required: boolean;
  livepollgroup: number | null;
  allow_resubmission?: boolean | null;
  /** Rich text. */
  completion_message: string;
}

/** One question. Its choices, range or length stand in a record of their own. */
export interface PollRecord {
  id: number;
  pollgroup: number;
  order: number;
  title: string;
  poll_type: 'choice' | 'rating' | 'text';
  required: boolean;
  single_response_only: boolean;
}

export interface ChoicePollRecord {
  id: number;
  poll: number;
  name: string;
  min_choices: number;
  max_choices: number;
}

export interface RatingPollRecord {
  id: number;
  poll: number;
  name: string;
  style?: 'slider' | 'star';
  min_value?: number;
  max_value?: number;
  min_label?: string;
  max_label?: string;
}

export interface TextPollRecord {
  id: number;
  poll: number;
  name: string;
  max_length?: number;
}

export interface PollChoiceRecord {
  id: number;
  /** The id of the choice poll's own record, not of the question. */
  poll: number;
  order: number;
  text: string;
}

/** A page between the questions of a group, counted with them in `order`. */
export interface IntermissionRecord {
  id: number;
  pollgroup: number;
  order: number;
  /** Rich text. */
  title: string;
}

export interface PollResponseRecord {
  id: number;
  poll: number;
  person: number | null;
  anonymous_id: string | null;
  created: DateTimeText;
}

export interface SurveyModuleRecord {
  /** The module's id. */
  id: number;
  survey_display: 'all' | 'specific';
  pollgroups: number[];
  pollgroup_ordering: ContentOrderingSettings;
}

/** What an attendee gives: a rating, a text, or the ids of the chosen options. */
export type Answer = number | string | readonly number[];

/** An answer on its way to the server. */
export interface AnswerToSend {
  app: string;
  poll: number;
  /** Any text: the server looks at the poll. */
  response_type: string;
  response?: Answer;
  person?: number | null;
  anonymous_id?: string | null;
  /** What the question is about, such as a session. */
  object_id?: number | null;
  content_type?: string | null;
}

export type PollDetail = ChoicePollRecord | RatingPollRecord | TextPollRecord;

/** How other records name a kind of record; the class says it too. */
interface Kind<T extends string> {
  getAPIModelName(): T;
}

interface PollMethods extends Kind<'poll'> {
  /** Its choices, range or length; nothing while they are not here. */
  getDetailFromCache(): PollDetail | undefined;
}

/** For the organisers' side of the API. */
interface CopyCalls<R> {
  copy: ActionCall<R>;
}

export type Poll = Entity<PollRecord, PollMethods>;

export const Poll = model<PollRecord, PollMethods, CopyCalls<Poll> & Kind<'poll'>>('Poll', {
  path: 'apps/:app/polls/:id/',
  cache: 'poll',
  actions: { copy: { method: 'POST', path: 'apps/:app/polls/:id/copy/' } },
  methods: () => {
    const details: Record<string, Pick<ResourceCache<PollDetail>, 'query'> | undefined> = {
      choice: inject(ChoicePoll).cache,
      rating: inject(RatingPoll).cache,
      text: inject(TextPoll).cache,
    };
    return {
      getAPIModelName: () => 'poll',
      getDetailFromCache() {
        const cache = details[this.poll_type];
        if (!cache) throw new Error('Cannot match poll detail');
        return cache.query({ poll: this.id })[0];
      },
    };
  },
  statics: () => ({ getAPIModelName: () => 'poll' }),
});

/** A poll's detail goes by the id of the poll. */
const ofPoll = (path: string) => ({
  path: `apps/:app/${path}/:poll/`,
  actions: { create: { method: 'POST' as const, path: `apps/:app/${path}/` } },
});

export const RatingPoll = model<RatingPollRecord>('RatingPoll', {
  ...ofPoll('ratingpolls'),
  cache: 'ratingpoll',
  parse: namedHere('RatingPoll', 'style', 'min_value', 'max_value', 'min_label', 'max_label'),
});

export const TextPoll = model<TextPollRecord>('TextPoll', {
  ...ofPoll('textpolls'),
  cache: 'textpoll',
  parse: namedHere('TextPoll', 'max_length'),
});

export const ChoicePoll = model<ChoicePollRecord>('ChoicePoll', {
  ...ofPoll('choicepolls'),
  cache: 'choicepoll',
});

export const PollChoice = model<PollChoiceRecord>('PollChoice', {
  path: 'apps/:app/choicepollchoices/:id/',
  cache: 'pollchoice',
  messages: 'choicepollchoice',
});

export type PollGroup = Entity<PollGroupRecord>;

interface PollGroupCalls extends CopyCalls<PollGroup> {
  /** Removes all answers. */
  resetPollGroups(app: string, id: number): IHttpPromise<unknown>;
  /** Has the server send a user's answers to them. */
  emailPersonalSurveys(app: string, user: string): IHttpPromise<unknown>;
}

export const PollGroup = model<PollGroupRecord, unknown, PollGroupCalls>('PollGroup', {
  path: 'apps/:app/pollgroups/:id/',
  cache: 'pollgroup',
  actions: { copy: { method: 'POST', path: 'apps/:app/pollgroups/:id/copy/' } },
  statics: () => {
    const $http = inject('$http');
    const api = inject('TarvixApi');
    return {
      resetPollGroups: (app, id) =>
        $http.post(api.url('apps/:app/pollgroups/:id/reset/', { app, id }), undefined),
      emailPersonalSurveys: (app, user) =>
        $http.get(api.url('apps/:app/users/:user/email-survey-responses/', { app, user })),
    };
  },
});

type IntermissionKind = Kind<'pollintermission'>;

export type PollIntermission = Entity<IntermissionRecord, IntermissionKind>;

export const PollIntermission = model<IntermissionRecord, IntermissionKind, IntermissionKind>(
  'PollIntermission',
  {
    path: 'apps/:app/pollintermissions/:id/',
    cache: 'pollintermission',
    methods: () => ({ getAPIModelName: () => 'pollintermission' }),
    statics: () => ({ getAPIModelName: () => 'pollintermission' }),
  },
);

export type PollResponse = Entity<WithDates<PollResponseRecord, 'created'>>;

interface ResponseCalls {
  archive: ActionCall<PollResponse>;
  submitSimpleResponse(answer: AnswerToSend): IPromise<PollResponse>;
}

export const PollResponse = model<WithDates<PollResponseRecord, 'created'>, unknown, ResponseCalls>(
  'PollResponse',
  {
    path: 'apps/:app/pollresponses/:id/',
    cache: 'pollresponse',
    owners: ({ person, anonymous_id }) => [person, anonymous_id],
    parse: dates('created'),
    refuse: { create: 'Explicit poll creation is not allowed!' },
    actions: {
      archive: { method: 'PATCH', body: ({ archive }: { archive?: boolean }) => ({ archive }) },
    },
    statics: ({ cache }) => {
      const $http = inject('$http');
      const api = inject('TarvixApi');
      return {
        submitSimpleResponse({ app, ...answer }) {
          if (!app || !answer.response_type || !answer.poll) throw new Error('Missing data!');
          return $http
            .post<PollResponseRecord>(api.url('apps/:app/pollresponses/submit/', { app }), answer)
            .then(({ data }) => {
              const saved = cache.toRecord(data);
              // No message may tell of it. A server that only accepts it names no record.
              if (saved.id) cache.push(saved, app);
              return saved;
            });
        },
      };
    },
  },
);

/** What was answered, apart from the answer's own record. */
interface ResponseDetail extends NumberedRecord {
  pollresponse: number;
}

const ofResponse = ({ pollresponse }: ResponseDetail, ownersOf: OwnersOf) =>
  ownersOf(PollResponse, pollresponse);

const NO_RESPONSE = { create: 'Explicit poll response creation is not allowed!' };

export const TextPollResponse = model<ResponseDetail>('TextPollResponse', {
  path: 'apps/:app/textresponses/:pollresponse/',
  cache: 'textpollresponse',
  owners: ofResponse,
  refuse: NO_RESPONSE,
});

export const RatingPollResponse = model<ResponseDetail>('RatingPollResponse', {
  path: 'apps/:app/ratingresponses/:pollresponse/',
  cache: 'ratingpollresponse',
  owners: ofResponse,
  refuse: NO_RESPONSE,
});

export const ChoicePollResponse = model<ResponseDetail>('ChoicePollResponse', {
  path: 'apps/:app/choiceresponses/:pollresponse/',
  cache: 'choicepollresponse',
  owners: ofResponse,
  refuse: NO_RESPONSE,
});

export const SurveyModule = model<SurveyModuleRecord>('SurveyModule', {
  path: 'apps/:app/modules/:module/survey/',
  cache: 'surveymodule',
  actions: { save: { method: 'PATCH' } },
});

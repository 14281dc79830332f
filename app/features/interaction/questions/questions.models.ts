import type { IHttpPromise } from 'angular';
import { model, type ActionCall, type Entity } from '@app/data/models/model';
import type {
  DateTimeText,
  EventRecord,
  ContentOrderingSettings,
  NumberedRecord,
} from '@app/data/record';
import { inject } from '@app/kit';

/** Collects the questions to one talk or topic. */
export interface BoardRecord extends EventRecord {
  id: number;
  name: string;
  session: number | null;
  is_moderated: boolean;
  login_required: boolean;
  /** Off: attendees see only their own questions. */
  display_on_mobile: boolean;
  display_names: boolean;
  display_date: boolean;
  display_vote_count: boolean;
  display_company_name: boolean;
  voting_enabled: boolean;
  /** How many one attendee may ask; null: any number. */
  questions_limit: number | null;
  display_order: 'votes' | 'date';
  question_ordering_settings: ContentOrderingSettings | null;
}

export interface QuestionRecord extends EventRecord {
  id: number;
  /** The board's id. */
  qanda: number;
  text: string;
  /** A person's id; null: asked by a visitor. */
  asked_by: number | null;
  anonymous_id: string | null;
  display_name: string;
  is_visible: boolean;
  archived: boolean;
  answered: boolean;
  pinned: boolean;
  num_votes: number;
  created: DateTimeText;
  /** The place that a moderator gave it. */
  order: number;
}

export interface VoteRecord {
  id: number;
  question: number;
  person: number | null;
  anonymous_id: string | null;
}

export interface QandaModuleRecord {
  id: number;
  module: number;
  display: 'all' | 'unlinked' | 'specific';
  qandas: number[];
  qanda_ordering: ContentOrderingSettings | null;
}

interface BoardMethods {
  getTitle(): string;
  isModerated(): boolean;
}

export type Board = Entity<BoardRecord, BoardMethods>;

export const Qanda = model<BoardRecord, BoardMethods>('Qanda', {
  path: 'apps/:app/qanda/:id/',
  cache: 'qandasession',
  actions: { query: { method: 'GET', path: 'apps/:app/qanda/?is_active=true', isList: true } },
  methods: () => ({
    getTitle() {
      return this.name;
    },
    isModerated() {
      return this.is_moderated;
    },
  }),
});

export const QandaModule = model<QandaModuleRecord>('QandaModule', {
  path: 'apps/:app/modules/:module/qanda/',
  cache: 'qandamodule',
  id: 'module',
  refuse: { create: 'Cannot save Question Module without an id' },
});

interface QuestionMethods {
  getTitle(): string;
}

/** For the moderators' side of the API. */
interface QuestionCalls {
  togglePinned: ActionCall<Question>;
  toggleAnswered: ActionCall<Question>;
  /** Removes all questions of a board. */
  resetQanda(app: string, board: number): IHttpPromise<unknown>;
}

export type Question = Entity<QuestionRecord, QuestionMethods>;

export const QandaQuestion = model<QuestionRecord, QuestionMethods, QuestionCalls>(
  'QandaQuestion',
  {
    path: 'apps/:app/qanda-questions/:id/',
    cache: 'qandaquestion',
    actions: {
      query: { method: 'GET', path: 'apps/:app/qanda-questions/?is_active=true', isList: true },
      togglePinned: {
        method: 'PATCH',
        body: ({ pinned }: QuestionRecord) => ({ pinned: !pinned }),
      },
      toggleAnswered: {
        method: 'PATCH',
        body: ({ answered }: QuestionRecord) => ({ answered: !answered }),
      },
    },
    methods: () => ({
      getTitle() {
        return this.text;
      },
    }),
    statics: () => {
      const $http = inject('$http');
      const api = inject('TarvixApi');
      return {
        resetQanda: (app, board) =>
          $http.post(api.url('apps/:app/qanda/:board/reset/', { app, board }), undefined),
      };
    },
  },
);

export const QandaVote = model<
  VoteRecord,
  unknown,
  { voteOnQuestion: ActionCall<Entity<VoteRecord>> }
>('QandaVote', {
  path: 'apps/:app/qanda-votes/:id/',
  cache: 'qandaquestionvote',
  actions: {
    query: { method: 'GET', path: 'apps/:app/qanda-votes/?is_active=true', isList: true },
    voteOnQuestion: { method: 'POST', path: 'apps/:app/qanda-questions/:question/vote/' },
  },
});

export const QandaSpeakerMessage = model<NumberedRecord>('QandaSpeakerMessage', {
  path: 'apps/:app/qanda-messages/',
  cache: 'qandaspeakermessage',
});

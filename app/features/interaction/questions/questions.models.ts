import { model } from '@app/data/models/model';
import type {
  DateTimeText,
  EventRecord,
  ContentOrderingSettings,
  NumberedRecord,
} from '@app/data/record';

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

export interface VoteRecord extends EventRecord {
  id: number;
  question: number;
  person: number | null;
  anonymous_id: string | null;
}

export interface QandaModuleRecord extends EventRecord {
  id: number;
  module: number;
  display: 'all' | 'unlinked' | 'specific';
  qandas: number[];
  qanda_ordering: ContentOrderingSettings | null;
}

export const Qanda = model<BoardRecord>('Qanda', {
  path: 'apps/:app/qanda/:id/',
  cache: 'qandasession',
});

export const QandaModule = model<QandaModuleRecord>('QandaModule', {
  path: 'apps/:app/modules/:module/qanda/',
  cache: 'qandamodule',
  id: 'module',
  refuse: { create: 'Explicit QandaModule creation is not allowed!' },
});

export const QandaQuestion = model<QuestionRecord>('QandaQuestion', {
  path: 'apps/:app/qanda-questions/:id/',
  cache: 'qandaquestion',
});

export const QandaVote = model<VoteRecord>('QandaVote', {
  path: 'apps/:app/qanda-votes/:id/',
  cache: 'qandaquestionvote',
});

export const QandaSpeakerMessage = model<NumberedRecord>('QandaSpeakerMessage', {
  path: 'apps/:app/qanda-messages/',
  cache: 'qandaspeakermessage',
});

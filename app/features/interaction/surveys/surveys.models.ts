import { model, type ModelClass } from '@app/data/models/model';
import type {
  DateTimeText,
  EventRecord,
  ContentOrderingSettings,
  NumberedRecord,
} from '@app/data/record';

declare module '@app/kit' {
  interface Services {
    PollResponse: ModelClass<PollResponseRecord>;
  }
}

/** A survey or, with a `livepollgroup`, the questions of a live poll. */
export interface PollGroupRecord extends EventRecord {
  id: number;
  title: string;
  login_required: boolean;
  livepollgroup: number | null;
  allow_resubmission: boolean;
  /** Rich text. */
  completion_message: string;
}

/** One question. Its choices, range or length stand in a record of their own. */
export interface PollRecord extends EventRecord {
  id: number;
  pollgroup: number;
  order: number;
  title: string;
  poll_type: 'choice' | 'rating' | 'text';
  required: boolean;
  single_response_only: boolean;
}

export interface ChoicePollRecord extends EventRecord {
  id: number;
  poll: number;
  name: string;
  min_choices: number;
  max_choices: number;
}

export interface RatingPollRecord extends EventRecord {
  id: number;
  poll: number;
  name: string;
  style: 'slider' | 'star';
  min_value: number;
  max_value: number;
  min_label: string;
  max_label: string;
}

export interface TextPollRecord extends EventRecord {
  id: number;
  poll: number;
  name: string;
  max_length: number;
}

export interface PollChoiceRecord extends EventRecord {
  id: number;
  /** The id of the choice poll's own record, not of the question. */
  poll: number;
  order: number;
  text: string;
}

/** A page between the questions of a group, counted with them in `order`. */
export interface IntermissionRecord extends EventRecord {
  id: number;
  pollgroup: number;
  order: number;
  /** Rich text. */
  title: string;
}

export interface PollResponseRecord extends EventRecord {
  id: number;
  poll: number;
  person: number | null;
  anonymous_id: string | null;
  created: DateTimeText;
}

export interface SurveyModuleRecord extends EventRecord {
  /** The module's id. */
  id: number;
  survey_display: 'all' | 'specific';
  pollgroups: number[];
  pollgroup_ordering: ContentOrderingSettings;
}

export const Poll = model<PollRecord>('Poll', {
  path: 'apps/:app/polls/:id/',
  cache: 'poll',
  refuse: { create: 'Explicit poll creation is not allowed!' },
});

export const RatingPoll = model<RatingPollRecord>('RatingPoll', {
  path: 'apps/:app/ratingpolls/:poll/',
  cache: 'ratingpoll',
});

export const TextPoll = model<TextPollRecord>('TextPoll', {
  path: 'apps/:app/textpolls/:poll/',
  cache: 'textpoll',
});

export const ChoicePoll = model<ChoicePollRecord>('ChoicePoll', {
  path: 'apps/:app/choicepolls/:poll/',
  cache: 'choicepoll',
});

export const PollChoice = model<PollChoiceRecord>('PollChoice', {
  path: 'apps/:app/choicepollchoices/:id/',
  cache: 'pollchoice',
  messages: 'choicepollchoice',
});

export const PollGroup = model<PollGroupRecord>('PollGroup', {
  path: 'apps/:app/pollgroups/:id/',
  cache: 'pollgroup',
});

export const PollIntermission = model<IntermissionRecord>('PollIntermission', {
  path: 'apps/:app/pollintermissions/:id/',
  cache: 'pollintermission',
});

export const PollResponse = model<PollResponseRecord>('PollResponse', {
  path: 'apps/:app/pollresponses/:id/',
  cache: 'pollresponse',
  refuse: { create: 'Explicit poll response creation is not allowed!' },
});

export const TextPollResponse = model<NumberedRecord>('TextPollResponse', {
  path: 'apps/:app/textresponses/:pollresponse/',
  cache: 'textpollresponse',
});

export const RatingPollResponse = model<NumberedRecord>('RatingPollResponse', {
  path: 'apps/:app/ratingresponses/:pollresponse/',
  cache: 'ratingpollresponse',
});

export const ChoicePollResponse = model<NumberedRecord>('ChoicePollResponse', {
  path: 'apps/:app/choiceresponses/:pollresponse/',
  cache: 'choicepollresponse',
});

export const SurveyModule = model<SurveyModuleRecord>('SurveyModule', {
  path: 'apps/:app/modules/:module/survey/',
  cache: 'surveymodule',
  refuse: { create: 'Explicit SurveyModule creation is not allowed!' },
});

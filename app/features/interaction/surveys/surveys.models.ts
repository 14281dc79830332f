import type { DateTimeText, EventRecord, OrderingSettings } from '@app/data/record';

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
  pollgroup_ordering: OrderingSettings;
}

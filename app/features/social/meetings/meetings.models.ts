import { model, type ModelClass } from '@app/data/models/model';
import { dates, type WithDates } from '@app/data/models/dates';
import type { DateTimeText, EventRecord, NumberedRecord } from '@app/data/record';

declare module '@app/kit' {
  interface Services {
    $txMeetingsLocations: ModelClass<MeetingPlaceRecord>;
  }
}

export interface MeetingRecord extends EventRecord {
  id: number;
  title: string;
  /** A person's id. */
  created_by: number;
  /** The revision that holds the time, the place and who has accepted. */
  selected_revision: number;
  cancelled: boolean;
  participants: number[];
}

/** One proposal of time and place for a meeting. */
export interface MeetingRevisionRecord extends EventRecord {
  id: number;
  meeting_proposal: number;
  participants: number[];
  accepted_by: number[];
  start: DateTimeText;
  end: DateTimeText;
  /** A meeting place's id. */
  location: number | null;
  custom_location: string;
  message: string;
  proposed_by: number;
}

export interface MeetingPlaceRecord extends EventRecord {
  id: number;
  /** A map's or pin's id; null: `custom_location` is the name. */
  location: number | null;
  custom_location: string;
  available_times: MeetingWindow[];
}

export interface MeetingWindow {
  start: DateTimeText;
  end: DateTimeText;
  /** Of one meeting, in minutes. */
  duration: number;
  /** How many meetings may be held at once. */
  capacity: number;
}

export const $txMeetingsRevisions = model<WithDates<MeetingRevisionRecord, 'start' | 'end'>>(
  '$txMeetingsRevisions',
  {
    path: 'apps/:app/meetings/revisions/:id/',
    cache: 'meeting-revision',
    messages: 'meetingrevision',
    parse: dates('start', 'end'),
  },
);

export const $txMeetingsLocations = model<MeetingPlaceRecord>('$txMeetingsLocations', {
  path: 'apps/:app/meetings/locations/:id/',
  cache: 'meeting-location',
  messages: 'meetinglocation',
});

export const $txMeetingsSettings = model<NumberedRecord>('$txMeetingsSettings', {
  path: 'apps/:app/meetings/settings/',
  cache: 'meeting-setting',
  messages: 'meetingsetting',
});

export const $txMeetings = model<MeetingRecord>('$txMeetings', {
  path: 'apps/:app/meetings/:id/',
  cache: 'meeting-proposal',
  messages: 'meetingproposal',
});

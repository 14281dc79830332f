import { inject } from '@app/kit';
import { model, type ActionCall, type Entity, type ModelClass } from '@app/data/models/model';
import { dates, type WithDates } from '@app/data/models/dates';
import type { DateTimeText, EventRecord, NumberedRecord } from '@app/data/record';
import { Pindrop, VenueMap } from '@app/features/agenda/maps/maps.models';

declare module '@app/kit' {
  interface Services {
    $txMeetingsLocations: ModelClass<MeetingPlaceFields, MeetingPlaceMethods>;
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
export interface MeetingRevisionRecord {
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

export type MeetingRevision = Entity<WithDates<MeetingRevisionRecord, 'start' | 'end'>>;

export const $txMeetingsRevisions = model<WithDates<MeetingRevisionRecord, 'start' | 'end'>>(
  '$txMeetingsRevisions',
  {
    path: 'apps/:app/meetings/revisions/:id/',
    cache: 'meeting-revision',
    owners: ({ proposed_by, participants }) => [proposed_by, ...participants],
    messages: 'meetingrevision',
    parse: dates('start', 'end'),
  },
);

/** Between these times a place can be had for meetings. */
export type OpenWindow = WithDates<MeetingWindow, 'start' | 'end'>;

interface MeetingPlaceFields extends Omit<MeetingPlaceRecord, 'available_times'> {
  available_times: OpenWindow[];
}

interface MeetingPlaceMethods {
  getTitle(): string | undefined;
}

interface MeetingPlaceCalls {
  /** A venue's own name, or the text of a place that is none. */
  getTitle(location: number | null | undefined, custom?: string): string | undefined;
}

export type MeetingPlace = Entity<MeetingPlaceFields, MeetingPlaceMethods>;

const toDates = dates('start', 'end');

export const $txMeetingsLocations = model<
  MeetingPlaceFields,
  MeetingPlaceMethods,
  MeetingPlaceCalls
>('$txMeetingsLocations', {
  path: 'apps/:app/meetings/locations/:id/',
  cache: 'meeting-location',
  messages: 'meetinglocation',
  parse(record) {
    record.available_times = (record.available_times ?? []).map((window) => {
      const parsed = { ...window };
      toDates(parsed);
      return parsed;
    });
  },
  methods: () => {
    const { getTitle } = placeNames();
    return {
      getTitle() {
        return getTitle(this.location, this.custom_location);
      },
    };
  },
  statics: placeNames,
});

function placeNames(): MeetingPlaceCalls {
  const maps = inject(VenueMap).cache;
  const pins = inject(Pindrop).cache;
  return {
    getTitle: (location, custom) =>
      location ? (maps.single(location) ?? pins.single(location))?.getTitle() : custom,
  };
}

export const $txMeetingsSettings = model<NumberedRecord>('$txMeetingsSettings', {
  path: 'apps/:app/meetings/settings/',
  cache: 'meeting-setting',
  messages: 'meetingsetting',
  actions: { query: { method: 'GET' }, create: { method: 'PATCH' } },
});

export type Meeting = Entity<MeetingRecord>;

interface MeetingCalls {
  /** Answers with the revision that was accepted. */
  accept: ActionCall<MeetingRevisionRecord>;
  decline: ActionCall<Meeting>;
  cancel: ActionCall<Meeting>;
}

const post = (path: string) => ({ method: 'POST', path: `apps/:app/meetings/${path}/` }) as const;

export const $txMeetings = model<MeetingRecord, unknown, MeetingCalls>('$txMeetings', {
  path: 'apps/:app/meetings/:id/',
  cache: 'meeting-proposal',
  owners: ({ created_by, participants }) => [created_by, ...participants],
  messages: 'meetingproposal',
  actions: {
    create: post('create'),
    accept: post(':id/accept'),
    decline: post(':id/decline'),
    cancel: post(':id/cancel'),
  },
});

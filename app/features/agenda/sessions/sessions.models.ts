import { model } from '@app/data/models/model';
import { dates, type WithDates } from '@app/data/models/dates';
import type { DateTimeText, EventRecord, NumberedRecord } from '@app/data/record';

export interface SessionRecord extends EventRecord {
  id: number;
  /** The module's id. */
  agenda: number;
  title: string;
  /** Rich text. */
  description: string;
  start: DateTimeText;
  end: DateTimeText;
  tracks: number[];
  /** Ids of maps, pins and text locations, which share one id space. */
  location: number[];
  speakers: number[];
  participant_groups: ParticipantGroup[];
  documents: number[];
  qanda: number | null;
  /** A live poll group's id. */
  livepoll: number | null;
  /** A poll group's id. */
  survey: number | null;
  live_stream: number | null;
  cover_colour: string;
  cover_image: string | null;
  hide_start_time: boolean;
  hide_end_time: boolean;
  list_row_bk_colour: string;
  list_row_text_colour: string;
  /** null: as many as come. */
  capacity: number | null;
  /** Comes with the list of capacities, and when somebody takes or gives up a place. */
  remaining_places?: number;
}

export interface ParticipantGroup {
  id: number;
  title: string;
  order: number;
  people: number[];
}

export interface SessionCapacity {
  id: number;
  remaining_places: number;
}

export interface TrackRecord extends EventRecord {
  id: number;
  /** The module's id. */
  agenda: number;
  name: string;
  order: number;
  bg_colour: string;
  parent_track: number | null;
  child_tracks: (number | TrackRecord)[];
}

export interface AgendaModuleRecord extends EventRecord {
  id: number;
  module: number;
  /** Set: the list shows only what has all chosen tracks. */
  filters_limit_results: boolean;
  show_filters_by_default: boolean;
  create_google_calendar: boolean;
  google_calendar_id: string;
}

export const Session = model<WithDates<SessionRecord, 'start' | 'end'>>('Session', {
  path: 'apps/:app/sessions/:id/',
  cache: 'session',
  parse: dates('start', 'end'),
});

export const SlimSession = model<WithDates<SessionRecord, 'start' | 'end'>>('SlimSession', {
  path: 'apps/:app/sessions/slim/',
  cache: 'slim-sessions',
  messages: 'session',
  parse: dates('start', 'end'),
  refuse: { save: 'Manipulation not allowed on Slim models' },
});

export const AgendaModule = model<AgendaModuleRecord>('AgendaModule', {
  path: 'apps/:app/modules/:module/agenda/',
  cache: 'agendamodule',
  id: 'module',
  refuse: { create: 'Explicit AgendaModule creation is not allowed!' },
});

export const AgendaFilter = model<TrackRecord>('AgendaFilter', {
  path: 'apps/:app/agenda-tracks/:id/',
  cache: 'track',
});

/** The older form of a person's own agenda; screens read the person's `personal_agenda`. */
export const PersonalAgenda = model<NumberedRecord & { user: string }>('PersonalAgenda', {
  path: 'apps/:app/personal-agenda/:id/',
  always: { is_active: 'True' },
});

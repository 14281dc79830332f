/*
 * Builds the records of the agenda, maps, documents and live streams with defaults that fit
 * together by number: a track and a session name agenda 20, which is the `module` of the agenda's
 * settings. Each function spreads `given` last, so a caller's value wins, even an explicit
 * undefined. The spread is shallow: a list that is given replaces the default whole. Lists are
 * made anew on each call, so changing one record's list leaves the next record alone.
 */
import type {
  DocumentModuleRecord,
  DocumentRecord,
} from '@app/features/agenda/documents/documents.models';
import type {
  LiveStreamModuleSettings,
  LiveStream,
} from '@app/features/agenda/live-stream/live-stream.models';
import type {
  MapModuleRecord,
  MapRecord,
  PindropRecord,
  TextLocationRecord,
} from '@app/features/agenda/maps/maps.models';
import type {
  AgendaModuleRecord,
  SessionRecord,
  TrackRecord,
} from '@app/features/agenda/sessions/sessions.models';
import { orderedBy } from './ordering';

/**
 * The times are UTC. In London, the time zone of app(), this session runs from 10:00 to 11:00, as
 * May has summer time. Give `start` and `end` together: a start of 11:00Z alone would lie after
 * the default end of 10:00Z.
 */
export function session(given: Partial<SessionRecord> = {}): SessionRecord {
  return {
    app: 'demo',
    id: 11,
    agenda: 20,
    title: 'Opening',
    description: '<p>Welcome to the conference.</p>',
    start: '2027-05-05T09:00:00Z',
    end: '2027-05-05T10:00:00Z',
    tracks: [],
    location: [],
    speakers: [],
    participant_groups: [],
    documents: [],
    qanda: null,
    livepoll: null,
    survey: null,
    live_stream: null,
    cover_colour: '',
    cover_image: null,
    hide_start_time: false,
    hide_end_time: false,
    list_row_bk_colour: '',
    list_row_text_colour: '',
    capacity: null,
    ...given,
  };
}

export function track(given: Partial<TrackRecord> = {}): TrackRecord {
  return {
    id: 2,
    agenda: 20,
    name: 'Science',
    order: 1,
    bg_colour: '#aa0000',
    parent_track: null,
    child_tracks: [],
    ...given,
  };
}

/**
 * `id` numbers the settings and `module` the module they belong to; sessions and tracks refer to
 * the latter, 20.
 */
export function agendaModule(given: Partial<AgendaModuleRecord> = {}): AgendaModuleRecord {
  return {
    id: 1,
    module: 20,
    filters_limit_results: false,
    show_filters_by_default: false,
    create_google_calendar: false,
    google_calendar_id: '',
    ...given,
  };
}

export function map(given: Partial<MapRecord> = {}): MapRecord {
  return {
    app: 'demo',
    id: 30,
    module: 22,
    location_name: 'Hall A',
    map_type: 'img',
    image: '/img/hall-a.png',
    google_link: null,
    is_active: true,
    ...given,
  };
}

/**
 * Sits on map 30, the default of map(). A map with another id needs its pins given the same number
 * in `map`.
 */
export function pindrop(given: Partial<PindropRecord> = {}): PindropRecord {
  return {
    id: 40,
    map: 30,
    x: 25,
    y: 50,
    color: '#aa0000',
    location_name: 'Desk',
    is_active: true,
    ...given,
  };
}

export function textLocation(given: Partial<TextLocationRecord> = {}): TextLocationRecord {
  return { id: 50, location_name: 'Garden', ...given };
}

export function mapModule(given: Partial<MapModuleRecord> = {}): MapModuleRecord {
  return {
    id: 1,
    module: 22,
    maps: [],
    map_ordering: orderedBy('location_name'),
    ...given,
  };
}

/**
 * Both addresses contain the id 5 as plain text, so a document with another id keeps them unless
 * they are given too. Imported by its own name, this function hides the browser's global
 * `document` in that file.
 */
export function document(given: Partial<DocumentRecord> = {}): DocumentRecord {
  return {
    id: 5,
    name: 'Plan',
    mimetype: 'application/pdf',
    icon_toggle: 'icon',
    thumbnail: null,
    file: 'http://localhost:9000/api/apps/demo/documents/5/download/',
    link: 'http://localhost:9000/api/apps/demo/documents/5/download/',
    created: '2027-05-01T09:00:00Z',
    updated: '2027-05-01T09:00:00Z',
    ...given,
  };
}

export function documentModule(given: Partial<DocumentModuleRecord> = {}): DocumentModuleRecord {
  return {
    module: 23,
    documentview: 'all',
    documents: [],
    document_ordering: orderedBy('name'),
    ...given,
  };
}

export function stream(given: Partial<LiveStream> = {}): LiveStream {
  return {
    id: 7,
    title: 'Main stage',
    description: '<p>Live from the main stage.</p>',
    start: '2027-05-05T09:00:00Z',
    status: 'active',
    complete: false,
    ...given,
  };
}

/**
 * Starts without streams; stream() has no field that names its module, so only this list can tie
 * the two.
 */
export function livestreamModule(
  given: Partial<LiveStreamModuleSettings> = {},
): LiveStreamModuleSettings {
  return { module: 38, streams: [], ...given };
}

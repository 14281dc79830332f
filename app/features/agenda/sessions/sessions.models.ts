import type { IHttpPromise, IPromise } from 'angular';
import { inject } from '@app/kit';
import { model, type ActionCall, type Entity, type ModelClass } from '@app/data/models/model';
import { dates, type WithDates } from '@app/data/models/dates';
import type { DateTimeText, EventRecord, NumberedRecord } from '@app/data/record';

declare module '@app/kit' {
  interface Services {
    Session: ModelClass<WithDates<SessionRecord, 'start' | 'end'>>;
  }
}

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
  /** Missing where the organisers have named nobody yet. */
  people?: number[] | null;
}

export interface SessionCapacity {
  id: number;
  remaining_places: number;
}

export interface TrackRecord {
  id: number;
  /** The module's id. */
  agenda: number;
  name: string;
  order: number;
  bg_colour: string;
  parent_track: number | null;
  child_tracks: (number | TrackRecord)[];
}

export interface AgendaModuleRecord {
  id: number;
  module: number;
  /** Set: the list shows only what has all chosen tracks. */
  filters_limit_results: boolean;
  show_filters_by_default: boolean;
  create_google_calendar: boolean;
  google_calendar_id: string;
}

interface SessionMethods {
  getTitle(): string;
  isFuture(): boolean;
  isPast(): boolean;
  /** Both its first and its last instant belong to a session. */
  isNow(): boolean;
}

export type Session = Entity<WithDates<SessionRecord, 'start' | 'end'>, SessionMethods>;

interface SessionCalls extends BulkCalls {
  queryByModule: ActionCall<Session[]>;
  /** Takes a place for the signed-in attendee; the answer is the session as it is then. */
  subscribe(app: string, sessionId: number): IHttpPromise<SessionRecord>;
  unsubscribe(app: string, sessionId: number): IHttpPromise<SessionRecord>;
}

/** For the organisers' side of the API. */
interface BulkCalls {
  bulkDelete(app: string, module: number, body: unknown): IHttpPromise<unknown>;
  bulkImport(app: string, module: number, sessions: Partial<SessionRecord>[]): IPromise<unknown>;
  bulkExport(app: string, module: number): IPromise<unknown>;
}

export const Session = model<
  WithDates<SessionRecord, 'start' | 'end'>,
  SessionMethods,
  SessionCalls
>('Session', {
  path: 'apps/:app/sessions/:id/',
  cache: 'session',
  parse: dates('start', 'end'),
  actions: {
    queryByModule: {
      method: 'GET',
      path: 'apps/:app/modules/:agenda/agenda/sessions/',
      isList: true,
    },
  },
  methods: () => ({
    getTitle() {
      return this.title;
    },
    isFuture() {
      return Date.now() < this.start.getTime();
    },
    isPast() {
      return Date.now() > this.end.getTime();
    },
    isNow() {
      const now = Date.now();
      return this.start.getTime() <= now && now <= this.end.getTime();
    },
  }),
  statics: () => {
    const $http = inject('$http');
    const api = inject('TarvixApi');
    const url = (path: string, values: object) => api.url(path, { ...values });
    const follow = (operation: string) => (app: string, sessionId: number) => {
      if (!app) throw new Error('Missing app param');
      if (sessionId == null) throw new Error('Missing sessionId param');
      const path = `apps/:app/sessions/:sessionId/${operation}/`;
      return $http.post<SessionRecord>(url(path, { app, sessionId }), undefined);
    };
    return {
      subscribe: follow('subscribe'),
      unsubscribe: follow('unsubscribe'),
      bulkDelete: (app, module, data) =>
        $http.delete(url('apps/:app/modules/:module/agenda/sessions/', { app, module }), {
          data,
          headers: { 'Content-Type': 'application/json;charset=utf-8' },
        }),
      bulkImport(app, module, sessions) {
        for (const session of sessions) session.agenda = module;
        const path = 'apps/:app/modules/:module/agenda/import-sessions/';
        return $http.post(url(path, { app, module }), sessions).then(({ data }) => data);
      },
      bulkExport: (app, module) =>
        $http
          .get(url('apps/:app/modules/:module/agenda/export-sessions/', { app, module }))
          .then(({ data }) => data),
    };
  },
});

/** The short form for long lists. */
export const SlimSession = model<
  WithDates<SessionRecord, 'start' | 'end'>,
  Pick<SessionMethods, 'getTitle'>,
  Pick<SessionCalls, 'queryByModule'>
>('SlimSession', {
  path: 'apps/:app/sessions/slim/',
  cache: 'slim-sessions',
  messages: 'session',
  parse: dates('start', 'end'),
  actions: {
    queryByModule: {
      method: 'GET',
      path: 'apps/:app/modules/:agenda/agenda/slim-sessions/',
      isList: true,
    },
    delete: { method: 'DELETE', path: 'apps/:app/sessions/:id/' },
  },
  refuse: { save: 'Manipulation not allowed on Slim models' },
  methods: () => ({
    getTitle() {
      return this.title;
    },
  }),
});

export type AgendaModule = Entity<AgendaModuleRecord>;

export const AgendaModule = model<AgendaModuleRecord>('AgendaModule', {
  path: 'apps/:app/modules/:module/agenda/',
  cache: 'agendamodule',
  id: 'module',
  refuse: { create: 'Explicit AgendaModule creation is not allowed!' },
});

/** A track: what sessions are filtered by. */
export type AgendaFilter = Entity<TrackRecord>;

export const AgendaFilter = model<
  TrackRecord,
  unknown,
  { queryByModule: ActionCall<AgendaFilter[]> }
>('AgendaFilter', {
  path: 'apps/:app/agenda-tracks/:id/',
  cache: 'track',
  actions: {
    queryByModule: {
      method: 'GET',
      path: 'apps/:app/modules/:agenda/agenda/tracks/',
      isList: true,
    },
  },
});

/** The older form of a person's own agenda; screens read the person's `personal_agenda`. */
export const PersonalAgenda = model<NumberedRecord & { user: string }>('PersonalAgenda', {
  path: 'apps/:app/personal-agenda/:id/',
  always: { is_active: 'True' },
});

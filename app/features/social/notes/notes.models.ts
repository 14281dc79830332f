import type { IHttpPromise } from 'angular';
import { inject } from '@app/kit';
import { model, type Entity } from '@app/data/models/model';
import type { DateTimeText, EventRecord } from '@app/data/record';

export interface NoteRecord extends EventRecord {
  id: number;
  /** The owner's user name. */
  user: string;
  /** A note on a session has none. */
  title?: string | null;
  body: string;
  images: string[];
  /** Only a note on a session has this and the two next. */
  content_type?: 'session' | null;
  object_id?: number | null;
  content_object?: NotedSession | null;
  created: DateTimeText;
}

export interface NotedSession {
  id: number;
  agenda: number;
  title: string;
  start: DateTimeText;
  end: DateTimeText;
}

export type Note = Entity<NoteRecord>;

interface NoteCalls {
  /** The server mails the attendee all of their notes. */
  emailNotes(app: string, user: string): IHttpPromise<unknown>;
  bulkDelete(app: string, user: string, ids: readonly number[]): IHttpPromise<unknown>;
}

export const $txNote = model<NoteRecord, unknown, NoteCalls>('$txNote', {
  path: 'apps/:app/users/:user/notes/:id/',
  cache: 'txnote',
  owners: ({ user }) => [user],
  messages: 'note',
  // Who saves a note tells of a failure: the next try may be on its way already.
  actions: {
    get: { method: 'GET', noToast: true },
    create: { method: 'POST', noToast: true },
    update: { method: 'PATCH', noToast: true },
  },
  statics: () => {
    const $http = inject('$http');
    const api = inject('TarvixApi');
    const notes = (app: string, user: string) =>
      api.url('apps/:app/users/:user/notes/', { app, user });
    return {
      emailNotes: (app, user) => $http.get(`${notes(app, user)}export/?export_method=email`),
      bulkDelete: (app, user, data) =>
        $http.delete(notes(app, user), {
          data,
          headers: { 'Content-Type': 'application/json;charset=utf-8' },
        }),
    };
  },
});

import { model } from '@app/data/models/model';
import type { DateTimeText, EventRecord } from '@app/data/record';

export interface NoteRecord extends EventRecord {
  id: number;
  /** The owner's user name. */
  user: string;
  /** null for a note on a session. */
  title: string | null;
  body: string;
  images: string[];
  content_type: 'session' | null;
  object_id: number | null;
  content_object: NotedSession | null;
  created: DateTimeText;
}

export interface NotedSession {
  id: number;
  agenda: number;
  title: string;
  start: DateTimeText;
  end: DateTimeText;
}

export const $txNote = model<NoteRecord>('$txNote', {
  path: 'apps/:app/users/:user/notes/:id/',
  cache: 'txnote',
  messages: 'note',
});

import { pick } from 'es-toolkit';
import { inject, Injectable } from '@app/kit';
import { $txNote, type Note, type NoteRecord } from './notes.models';

/** What the attendee changes in a note. */
const WRITTEN = ['title', 'body', 'images'] as const;
export const LONGEST_TITLE = 128;

/** The signed-in attendee's own notes. */
@Injectable()
export class NotesService {
  private readonly Note = inject($txNote);
  private readonly cache = this.Note.cache;
  private readonly token = inject('$txAuthToken');
  /** The notes that were edited, each beside what the server has. */
  private readonly edited = new Map<string, { note: Note; stored: NoteRecord }>();
  private writes = 0;

  getNotes(app: string, filter?: (note: Note) => boolean): readonly Note[] {
    return this.cache.query({ app, user: this.getUser() }, filter);
  }

  getNote(id: number): Note | undefined {
    const note = this.cache.single(id);
    return note?.user === this.getUser() ? note : undefined;
  }

  /** A note without a session needs a title. */
  canSave({ content_type, title }: Pick<NoteRecord, 'content_type' | 'title'>): boolean {
    const { length } = Array.from(title ?? '');
    return !!content_type || (length > 0 && length <= LONGEST_TITLE);
  }

  async fetchNotes(app: string): Promise<void> {
    const user = this.getUser();
    const { writes } = this;
    const notes = await this.Note.query({ app, user }).$promise;
    // A note that was written or deleted meanwhile stands in no older list.
    if (writes !== this.writes) return this.fetchNotes(app);
    this.cache.clear({ app, user }, app).push(notes, app);
  }

  async create(app: string, fields: Partial<NoteRecord>): Promise<Note> {
    const note = await new this.Note({ ...fields, app, user: this.getUser() }).$save();
    this.writes++;
    this.cache.push(note, app);
    return note;
  }

  /** Gives the note on a session. Before one is made, the server is asked whether there is none. */
  async openForSession(app: string, session: { id: number }): Promise<Note> {
    const find = () =>
      this.getNotes(
        app,
        ({ content_type, object_id }) => content_type === 'session' && object_id === session.id,
      )[0];
    if (!find()) await this.fetchNotes(app);
    return (
      find() ??
      this.create(app, {
        content_type: 'session',
        object_id: session.id,
        content_object: session as never,
      })
    );
  }

  async delete(app: string, ids: readonly number[]): Promise<void> {
    await this.Note.bulkDelete(app, this.getUser()!, ids);
    this.writes++;
    for (const id of ids) this.cache.remove(id, app);
  }

  async email(app: string): Promise<void> {
    await this.Note.emailNotes(app, this.getUser()!);
  }

  /**
   * The cached record itself: what is typed into it shows in the list. When a later answer or message has replaced
   * the record, what was typed and not saved is there again all the same.
   */
  edit(id: number): Note | undefined {
    const note = this.getNote(id);
    const before = note && this.edited.get(keyOf(note));
    if (!note || before?.note === note) return note;
    this.edited.set(keyOf(note), { note, stored: { ...note } });
    return before ? Object.assign(note, changesOf(before.note, before.stored)) : note;
  }

  /** Gives the server's latest record of a note, with what is typed here and not saved yet. */
  async refresh(app: string, id: number): Promise<Note | undefined> {
    this.cache.push(await this.Note.get({ app, id, user: this.getUser() }).$promise, app);
    return this.edit(id);
  }

  /** Sends a note as it stands. What is changed before the answer comes stays changed. */
  async save(note: Note): Promise<void> {
    const sent = { ...note };
    // The server keeps the title that it has.
    if (!this.canSave(note)) delete (sent as Partial<NoteRecord>).title;
    const answer = await new this.Note(sent).$save();
    this.writes++;
    Object.assign(note, answer, changesOf(note, sent));
    this.edited.set(keyOf(note), { note, stored: { ...answer } });
    this.cache.push(note, note.app);
  }

  private getUser(): string | undefined {
    return this.token.getUsername();
  }
}

/** Ids repeat between events. */
function keyOf({ app, id }: Note): string {
  return `${app} ${id}`;
}

function changesOf(note: NoteRecord, before: NoteRecord): Partial<NoteRecord> {
  return pick(
    note,
    WRITTEN.filter((field) => note[field] !== before[field]),
  );
}

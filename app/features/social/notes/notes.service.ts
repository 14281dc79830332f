import { isEqual } from 'es-toolkit';
import { inject, Injectable } from '@app/kit';
import { sendOnce, type Attempt } from '@app/data/requests/send-once';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { $txNote, type Note, type NoteRecord } from './notes.models';

/** What the attendee changes in a note. */
const WRITTEN = { fields: ['title', 'body', 'images'], isLasting: true };
export const LONGEST_TITLE = 128;

/** The signed-in attendee's own notes. */
@Injectable()
export class NotesService {
  private readonly Note = inject($txNote);
  private readonly cache = this.Note.cache;
  private readonly token = inject('$txAuthToken');
  private readonly drafts = inject(DraftsService);
  private making: Attempt<Partial<NoteRecord>> = {};

  getNotes(app: string, filter?: (note: Note) => boolean): readonly Note[] {
    return this.cache.query({ app, user: this.getUser() }, filter);
  }

  getNote(id: number, app?: string): Note | undefined {
    const note = this.cache.getData(app)[id];
    return note?.user === this.getUser() ? note : undefined;
  }

  /** A note without a session needs a title. */
  canSave({ content_type, title }: Pick<NoteRecord, 'content_type' | 'title'>): boolean {
    const { length } = Array.from(title ?? '');
    return !!content_type || (length > 0 && length <= LONGEST_TITLE);
  }

  fetchNotes(app: string): PromiseLike<void> {
    const own = { app, user: this.getUser() };
    return this.cache.replace(this.Note.query(own).$promise, own, app);
  }

  async create(app: string, fields: Partial<NoteRecord>): Promise<Note> {
    const written = { ...fields, app, user: this.getUser() };
    const note = await sendOnce(
      this.making,
      written,
      { getListed: () => this.getNotes(app), isSent: isSame, ask: () => this.fetchNotes(app) },
      () => new this.Note(written).$save(),
    );
    this.making = {};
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
    for (const id of ids) {
      this.drafts.drop(app, placeOf({ id }));
      this.cache.remove(id, app);
    }
  }

  async email(app: string): Promise<void> {
    await this.Note.emailNotes(app, this.getUser()!);
  }

  /**
   * The cached record itself: what is typed into it shows in the list. A later one that takes its place has what was
   * typed and not saved, too. `held` is the one that a caller has, which the server may not know yet.
   */
  edit(id: number, held?: Note): Note | undefined {
    const note = this.getNote(held?.id ?? id, held?.app) ?? held;
    return note && this.drafts.edit(note.app, placeOf(note), note, WRITTEN);
  }

  /** Gives the server's latest record of a note, with what is typed here and not saved yet. */
  async refresh(app: string, id: number): Promise<Note | undefined> {
    const answer = await this.Note.get({ app, id, user: this.getUser() }).$promise;
    this.cache.push(answer, app);
    const note = this.edit(id, answer)!;
    const { body: before, images } = this.drafts.before(app, placeOf(answer));
    if (typeof before === 'string' && ![before, note.body].includes(answer.body)) {
      // Another device has saved the note since: neither text may hide the other.
      const own = note.body.startsWith(before) ? note.body.slice(before.length) : note.body;
      note.body = `${answer.body}\n\n${own.trimStart()}`;
    }
    // A picture that is new there must not go with one that was taken away here.
    if (images && !isEqual(images, answer.images)) note.images = answer.images;
    this.drafts.saved(app, placeOf(answer), answer);
    return note;
  }

  /** Sends a note as it stands. What is changed before the answer comes stays changed. */
  async save(note: Note): Promise<void> {
    const sent = { ...note };
    // The server keeps the title that it has.
    if (!this.canSave(note)) delete (sent as Partial<NoteRecord>).title;
    const answer = await (note.id ? new this.Note(sent).$save() : this.create(note.app, sent));
    this.drafts.saved(note.app, placeOf(note), sent);
    note.id = answer.id;
    this.take(note.app, answer);
  }

  /** Saves what was typed and never saved: it stands there again each time, so that nobody would think of it. */
  async keep(note: Note): Promise<void> {
    if (this.drafts.hasTyped(note.app, placeOf(note))) await this.save(note);
  }

  private take(app: string, answer: Note): Note | undefined {
    this.cache.push(answer, app);
    const note = this.edit(answer.id, answer);
    this.drafts.saved(app, placeOf(answer), answer);
    return note;
  }

  private getUser(): string | undefined {
    return this.token.getUsername();
  }
}

function placeOf({ id }: Pick<NoteRecord, 'id'>): string {
  return `note ${id}`;
}

function isSame(note: Note, written: Partial<NoteRecord>): boolean {
  return (['title', 'body', 'object_id'] as const).every(
    (field) => (note[field] ?? '') === (written[field] ?? ''),
  );
}

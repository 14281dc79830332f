import { difference, isEmptyObject, omit, union, withTimeout } from 'es-toolkit';
import { DraftsService, type Rules } from '@app/data/drafts/drafts.service';
import { LONGEST_WRITE } from '@app/data/requests/hanging.interceptor';
import { sendOnce, type Attempt } from '@app/data/requests/send-once';
import { inject, Injectable } from '@app/kit';
import { bothTexts } from './both-texts';
import { $txNote, type Note, type NoteRecord } from './notes.models';

declare module '@app/kit' {
  interface Services {
    notesService: NotesService;
  }
}

/** What the attendee changes in a note, also on two devices at a time. */
const WRITTEN: Rules<Note> = {
  fields: ['title', 'body', 'images'],
  isLasting: true,
  merge: {
    title: bothTexts(' / '),
    body: bothTexts('\n\n'),
    images: (before, own, latest) =>
      union(difference(latest, difference(before, own)), difference(own, before)),
  },
};
const LONGEST_TITLE = 128;

/** Where the device keeps what is written: this, then the note's id. */
const PLACE = 'note ';

/** The signed-in attendee's own notes. */
@Injectable('notesService')
export class NotesService {
  private readonly Note = inject($txNote);
  private readonly cache = this.Note.cache;
  private readonly token = inject('$txAuthToken');
  private readonly drafts = inject(DraftsService);
  private making: Attempt<Partial<NoteRecord>> = {};
  /** The last save of each note: an earlier one that comes later would undo it. */
  private readonly saving = new Map<string, Promise<void>>();

  getNotes(app: string, filter?: (note: Note) => boolean): readonly Note[] {
    return this.cache.query({ app, user: this.getUser() }, filter);
  }

  getNote(id: number, app?: string): Note | undefined {
    const note = this.cache.getData(app)[id];
    return note?.user === this.getUser() ? note : undefined;
  }

  /** A note without a session needs a title. */
  canSave({ content_type, title }: Pick<NoteRecord, 'content_type' | 'title'>): boolean {
    return !!content_type || isTitle(title);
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
    if (!find()) await withTimeout(async () => this.fetchNotes(app), LONGEST_WRITE);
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

  /** The server mails what it has: all that was written goes there first. */
  async email(app: string): Promise<void> {
    await this.drafts.sendLeft(app);
    await this.Note.emailNotes(app, this.getUser()!);
  }

  /** A form on the latest record of a note, or on one that is still to be made. */
  edit(note: Note): Note {
    const latest = this.getNote(note.id, note.app) ?? note;
    return this.drafts.edit(note.app, placeOf(note), latest, WRITTEN);
  }

  /** What was written and not saved. The server keeps its title while the one in the field is none. */
  getChanges({ app, id }: Pick<Note, 'app' | 'id'>): Partial<Note> {
    const changes = this.drafts.changes<Note>(app, placeOf({ id }));
    return isTitle(changes.title) ? changes : omit(changes, ['title']);
  }

  /** Some of its text is on this device only, and not on its way. */
  isUnsaved(note: Pick<Note, 'app' | 'id'>): boolean {
    const isSaving = this.saving.has(`${note.app} ${note.id}`);
    return !isSaving && !isEmptyObject(this.getChanges(note));
  }

  /** Reads the server's latest record of a note. */
  async refresh(app: string, id: number): Promise<Note> {
    const answer = await this.Note.get({ app, id, user: this.getUser() }).$promise;
    this.cache.push(answer, app);
    return answer;
  }

  /** Sends what was written into a note. What is written before the answer comes stays written. */
  async save(note: Pick<Note, 'app' | 'id'>): Promise<void> {
    const key = `${note.app} ${note.id}`;
    const user = this.getUser();
    const earlier = this.saving.get(key)?.catch(() => undefined);
    const saving = Promise.resolve(earlier).then(() => this.send(note));
    this.saving.set(key, saving);
    try {
      await saving;
    } finally {
      if (this.saving.get(key) === saving) this.saving.delete(key);
    }
    // The login has ended meanwhile: to others nothing seems to be written, and hence all to be saved.
    if (user !== this.getUser()) throw Object.assign(new Error('Not saved.'), { status: 401 });
  }

  /** For a note that nobody is at any more. One that is gone takes what was written along. */
  async saveLeft(app: string, place: string): Promise<void> {
    const id = Number(place.slice(PLACE.length)) || undefined;
    try {
      await this.save({ app, id } as Note);
    } catch (failure) {
      if (!id || (failure as { status?: number }).status !== 404) throw failure;
      // The whole event may be gone for a moment: only the list tells that nothing but the note is.
      await this.fetchNotes(app);
      if (this.getNote(id, app)) throw failure;
      this.drafts.drop(app, place);
    }
  }

  private async send(note: Pick<Note, 'app' | 'id'>): Promise<void> {
    const { app, id } = note;
    const place = placeOf(note);
    if (isEmptyObject(this.getChanges(note))) return;
    if (!id) {
      const made = { ...note, ...this.getChanges(note) };
      if (!this.canSave(made)) return;
      await this.create(app, made);
      this.drafts.drop(app, place);
      return;
    }
    // Another device may have saved the note since: what was written here is laid over that.
    const latest = await withTimeout(() => this.refresh(app, id), LONGEST_WRITE);
    this.edit(latest);
    const changes = this.getChanges(note);
    if (isEmptyObject(changes)) return;
    this.drafts.sending(app, place, changes);
    const answer = await new this.Note({ ...latest, ...changes }).$save();
    this.drafts.saved(app, place, changes);
    this.cache.push(answer, app);
  }

  private getUser(): string | undefined {
    return this.token.getUsername();
  }
}

function isTitle(title: NoteRecord['title']): boolean {
  const { length } = Array.from(title ?? '');
  return length > 0 && length <= LONGEST_TITLE;
}

function placeOf({ id }: Pick<NoteRecord, 'id'>): string {
  return `${PLACE}${id}`;
}

function isSame(note: Note, written: Partial<NoteRecord>): boolean {
  return (['title', 'body', 'object_id'] as const).every(
    (field) => (note[field] ?? '') === (written[field] ?? ''),
  );
}

import { inject, Injectable } from '@app/kit';
import { $txNote } from '@app/features/social/notes/notes.models';
import type { Session } from '../sessions.models';

/** The signed-in attendee's own note on a session: the cache may hold those of others, too. */
@Injectable()
export class SessionNoteService {
  private readonly Note = inject($txNote);
  private readonly token = inject('$txAuthToken');

  getNote({ id }: Pick<Session, 'id'>) {
    const user = this.token.getUsername();
    return this.Note.cache.query({ content_type: 'session', object_id: id, user })[0];
  }

  /** Gives the note. Before one is made, the server is asked whether there is none. */
  async open(app: string, session: Session) {
    const known = this.getNote(session);
    if (known) return known;
    const user = this.token.getUsername();
    this.Note.cache.push(await this.Note.query({ app, user }).$promise, app);
    const found = this.getNote(session);
    if (found) return found;
    const note = await new this.Note({
      app,
      user,
      content_type: 'session',
      object_id: session.id,
      content_object: session as never,
    }).$save();
    this.Note.cache.push(note, app);
    return note;
  }
}

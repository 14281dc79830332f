import type { NoteRecord } from '@app/features/social/notes/notes.models';
import { pick } from 'es-toolkit/object';
import { forbidden } from '../refusal';
import { signedIn, text, type Ask, type Rules, type SignedIn } from '../rules';
import { own } from './private';

/** Notes on sessions and on anything else. Nobody reads those of others. */
export const noteRules: Rules = {
  'GET apps/:app/users/:user/notes/': (ask) => (ask.me ? ownNotes(ask as SignedIn<Ask>) : []),
  'GET apps/:app/users/:user/notes/export/': signedIn((ask) => {
    ownNotes(ask);
    return {};
  }),
  'POST apps/:app/users/:user/notes/': signedIn(writeNote),
  'DELETE apps/:app/users/:user/notes/': signedIn((ask) => {
    const notes = Object.values(ask.body).map((id) => own(ask, 'note', ask.event.get('note', id)));
    for (const note of notes) ask.event.remove('note', note);
    return {};
  }),
};

function ownNotes({ event, user, params }: SignedIn<Ask>): NoteRecord[] {
  if (params.user !== user.username) throw forbidden();
  return event.where('note', { user: user.username });
}

function writeNote(ask: SignedIn<Ask>): NoteRecord {
  const { event, user, body } = ask;
  ownNotes(ask);
  const session = body.content_type === 'session' && event.get('session', body.object_id);
  const about = session
    ? {
        title: null,
        content_type: 'session' as const,
        object_id: session.id,
        content_object: pick(session, ['id', 'agenda', 'title', 'start', 'end']),
      }
    : { title: text(body, 'title') };
  return event.add('note', {
    ...about,
    user: user.username,
    body: String(body.body ?? ''),
    images: Array.isArray(body.images) ? body.images.map(String) : [],
    created: new Date().toISOString(),
  });
}

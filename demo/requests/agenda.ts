import type { SessionRecord } from '@app/features/agenda/sessions/sessions.models';
import { sampleFile } from '../media/sample-files';
import { badRequest, notFound } from '../refusal';
import { signedIn, type Ask, type Rules, type SignedIn } from '../rules';
import { calendar } from './calendar';
import { settings } from './general';
import { chosen, inOrder, withId } from './lists';

/** Sessions, documents and streams. */
export const agendaRules: Rules = {
  'GET apps/:app/sessions/capacity/': ({ event }) =>
    [...event.data.remainingPlaces].map(([id, remaining_places]) => ({ id, remaining_places })),
  'POST apps/:app/sessions/:id/subscribe/': signedIn((ask) => follow(ask, true)),
  'POST apps/:app/sessions/:id/unsubscribe/': signedIn((ask) => follow(ask, false)),

  'GET apps/:app/modules/:module/agenda/sessions/ical/': ({ event, params }) =>
    calendar(event, event.where('session', { agenda: params.module })),
  'GET apps/:app/download-personal-agenda/': signedIn(({ event, me }) =>
    calendar(event, chosen(event, 'session', event.own(me).personal_agenda)),
  ),

  'GET apps/:app/modules/:module/document/documents/': ({ event, params, language }) => {
    const { documentview, documents, document_ordering } = settings(
      event,
      'documentModule',
      params,
    );
    const all =
      documentview === 'all' ? event.all('document') : chosen(event, 'document', documents);
    const readable = all.filter(
      ({ available_languages: codes }) =>
        !codes?.length || codes.some((code) => speaks(language, code)),
    );
    return inOrder(readable, document_ordering);
  },
  'GET apps/:app/documents/:id/download/': ({ event, params }) => {
    const name = event.data.files.get(event.get('document', params.id).id);
    if (!name) throw notFound();
    return sampleFile(name);
  },

  'GET apps/:app/live-streams/:id/get-playback-url/': ({ event, params, home }) => {
    const { complete } = event.get('stream', params.id);
    return { playback_url: `${home}media/${complete ? 'demo' : 'live'}.m3u8` };
  },
  'GET apps/:app/live-streams/:id/notify-closed/': () => ({}),
};

/** Takes or gives up a place. Only the attendee's own profile tells of it. */
function follow({ event, me, params }: SignedIn<Ask>, wanted: boolean): SessionRecord {
  const session = event.get('session', params.id);
  const own = event.own(me);
  const places = event.data.remainingPlaces.get(session.id);
  if (own.personal_agenda.includes(session.id) !== wanted) {
    if (wanted && places === 0) throw badRequest('This session is full.');
    own.personal_agenda = withId(own.personal_agenda, session.id, wanted);
    if (places != null) event.data.remainingPlaces.set(session.id, places + (wanted ? -1 : 1));
  }
  return { ...session, remaining_places: event.data.remainingPlaces.get(session.id) };
}

/** "de-CH" speaks "de". */
function speaks(language: string, code: string): boolean {
  return language.toLowerCase().split(/[-,;]/)[0] === code.toLowerCase().split('-')[0];
}

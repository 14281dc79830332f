import type { SessionRecord } from './sessions.models';

type Described = Pick<SessionRecord, 'title' | 'description'>;

/** What can be found of each session. A record that changes comes as a new object. */
const texts = new WeakMap<Described, string>();

/** Whether a session's title or description holds this text; case and markup do not count. */
export function searchMatcher(wanted: string): (session: Described) => boolean {
  if (!wanted) return () => true;
  const text = wanted.toLowerCase();
  return (session) => textOf(session).includes(text);
}

function textOf(session: Described): string {
  let text = texts.get(session);
  if (text === undefined) {
    // The search field holds one line: nothing typed there runs on from the title.
    text = [session.title, session.description]
      .map((part) => (part ?? '').replace(/<[^>]*>/g, ''))
      .join('\n')
      .toLowerCase();
    texts.set(session, text);
  }
  return text;
}

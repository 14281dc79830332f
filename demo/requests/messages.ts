import type { PersonRecord } from '@app/data/people/people.models';
import type { ChatMessageRecord, ChatRecord } from '@app/features/social/chat/chat.models';
import type { LiveEvent } from '../live-event';
import { badRequest } from '../refusal';
import { signedIn, text, type Ask, type Rules, type SignedIn } from '../rules';
import { withId } from './lists';
import { own } from './private';

/** Alerts of the organisers, and chats between two people. */
export const messageRules: Rules = {
  'POST apps/:app/alerts/:id/read/': signedIn((ask) => mark('read_alerts', ask, true)),
  'POST apps/:app/alerts/:id/archive/': signedIn((ask) => mark('archived_alerts', ask, true)),
  'POST apps/:app/alerts/:id/unarchive/': signedIn((ask) => mark('archived_alerts', ask, false)),

  'POST apps/:app/chats/': signedIn(startChat),
  'POST apps/:app/chats/:id/mark-read/': signedIn((ask) => {
    markRead(ask.event, ask.me, ownChat(ask, ask.params.id));
    return {};
  }),
  'GET apps/:app/chats/:chat/messages/': signedIn((ask) =>
    ask.event.where('chatMessage', { chat: ownChat(ask, ask.params.chat).id }),
  ),
  'POST apps/:app/chats/:chat/messages/': signedIn(sendMessage),
};

/** Nobody else hears of it. */
function mark(
  list: 'read_alerts' | 'archived_alerts',
  { event, me, params }: SignedIn<Ask>,
  wanted: boolean,
): object {
  const own = event.own(me);
  own[list] = withId(own[list], event.get('alert', params.id).id, wanted);
  return {};
}

function ownChat(ask: SignedIn<Ask>, id: string): ChatRecord {
  return own(ask, 'chat', ask.event.get('chat', id));
}

function startChat({ event, me, body }: SignedIn<Ask>): ChatRecord {
  const peers = Array.isArray(body.peers) ? body.peers.map(Number) : [];
  const other = peers.find((id) => id !== me.id);
  if (!other) throw badRequest('A chat needs somebody else.');
  event.get('person', other);
  const known = event
    .all('chat')
    .find((chat) => chat.peers.includes(me.id) && chat.peers.includes(other));
  return known ?? event.add('chat', { peers: [me.id, other], r_last_message: null });
}

function sendMessage(ask: SignedIn<Ask>): ChatMessageRecord {
  const { event, me, params, body } = ask;
  const chat = ownChat(ask, params.chat);
  const message = {
    sender: me.id,
    text: text(body, 'text'),
    created: new Date().toISOString(),
    read_by: [me.id],
  };
  const sent = event.add('chatMessage', { chat: chat.id, ...message });
  event.change('chat', chat, { r_last_message: message });
  return sent;
}

function markRead(event: LiveEvent, { id }: PersonRecord, chat: ChatRecord): void {
  const read = <T extends { read_by: number[] }>(message: T): T => ({
    ...message,
    read_by: withId(message.read_by, id, true),
  });
  for (const message of event.where('chatMessage', { chat: chat.id })) {
    Object.assign(message, read(message));
  }
  const { r_last_message } = chat;
  event.change('chat', chat, { r_last_message: r_last_message && read(r_last_message) });
}

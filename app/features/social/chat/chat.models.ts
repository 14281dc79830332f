import type { IHttpPromise } from 'angular';
import { inject } from '@app/kit';
import { dates, type WithDates } from '@app/data/models/dates';
import { model, type Entity } from '@app/data/models/model';
import type { DateTimeText, EventRecord } from '@app/data/record';

export interface LastMessage {
  /** A person's id, as in the two lists. */
  sender: number;
  text: string;
  created: DateTimeText;
  read_by: number[];
}

/** What one has written oneself is read, whether or not the server counts its sender among the readers. */
export function isUnread<T extends Pick<LastMessage, 'sender' | 'read_by'>>(
  message: T | null,
  me: number,
): message is T {
  return !!message && message.sender !== me && !message.read_by.includes(me);
}

export interface ChatRecord extends EventRecord {
  id: number;
  /** The two people's ids. */
  peers: number[];
  r_last_message: LastMessage | null;
}

export interface ChatMessageRecord extends EventRecord, LastMessage {
  id: number;
  chat: number;
}

interface ChatCalls {
  /** The signed-in person has read all that the chat holds. */
  markread(app: string, id: number): IHttpPromise<unknown>;
}

export type Chat = Entity<ChatRecord>;

export const Chat = model<ChatRecord, unknown, ChatCalls>('Chat', {
  path: 'apps/:app/chats/:id/',
  cache: 'chat',
  owners: ({ peers }) => peers,
  statics: () => {
    const $http = inject('$http');
    const api = inject('TarvixApi');
    return {
      markread: (app, id) =>
        $http.post(api.url('apps/:app/chats/:id/mark-read/', { app, id }), undefined),
    };
  },
});

export type ChatMessage = Entity<WithDates<ChatMessageRecord, 'created'>>;

export const ChatMessage = model<WithDates<ChatMessageRecord, 'created'>>('ChatMessage', {
  path: 'apps/:app/chats/:chat/messages/:id/',
  cache: 'chatmessage',
  owners: ({ chat }, ownersOf) => ownersOf(Chat, chat),
  parse: dates('created'),
});

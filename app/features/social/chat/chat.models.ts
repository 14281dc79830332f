import { model } from '@app/data/models/model';
import type { DateTimeText, EventRecord } from '@app/data/record';

export interface LastMessage {
  /** A person's id, as in the two lists. */
  sender: number;
  text: string;
  created: DateTimeText;
  read_by: number[];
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

export const Chat = model<ChatRecord>('Chat', { path: 'apps/:app/chats/:id/', cache: 'chat' });

export const ChatMessage = model<ChatMessageRecord>('ChatMessage', {
  path: 'apps/:app/chats/:chat/messages/:id/',
  cache: 'chatmessage',
});

import { inject, Injectable } from '@app/kit';
import { People, type Person } from '@app/data/people/people.models';
import type { Chat } from './chat.models';

/** With whom the attendee chats. */
@Injectable()
export class ChatPeersService {
  private readonly People = inject(People);
  private readonly fetcher = inject('$txPeopleService');
  private readonly service = inject('$txChatService');
  private readonly token = inject('$txAuthToken');

  /** The other one of the two. */
  of(chat: Chat | undefined): Person | undefined {
    return this.People.cache.single(this.idOf(chat));
  }

  /** Reads the chats again, and whoever of them did not come with the event's people. */
  async sync(): Promise<void> {
    await this.service.syncChat();
    for (const chat of this.service.getChats()) {
      const id = this.idOf(chat);
      // Without them a chat shows no name.
      if (id && !this.of(chat)) this.fetcher.fetchPerson(chat.app, id).catch(() => undefined);
    }
  }

  private idOf(chat: Chat | undefined): number | undefined {
    const me = this.token.getPerson()?.id;
    return chat?.peers.find((id) => id !== me);
  }
}

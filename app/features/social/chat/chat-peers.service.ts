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
  /** Chats whose other one has left the event for good. */
  private readonly left = new Set<string>();

  /** The other one of the two. */
  of(chat: Chat | undefined): Person | undefined {
    return this.People.cache.single(this.idOf(chat));
  }

  /** The server no longer knows the other one. */
  isDeleted(chat: Chat): boolean {
    return !this.of(chat) && this.left.has(keyOf(chat));
  }

  /** Reads the chats again, and whoever of them did not come with the event's people. */
  async sync(): Promise<void> {
    await this.service.syncChat();
    for (const chat of this.service.getChats()) {
      const id = this.idOf(chat);
      // Without them a chat shows no name.
      if (!id || this.of(chat)) continue;
      this.fetcher.fetchPerson(chat.app, id).catch((failure?: { status?: number }) => {
        if (failure?.status === 404) this.left.add(keyOf(chat));
      });
    }
  }

  private idOf(chat: Chat | undefined): number | undefined {
    const me = this.token.getPerson()?.id;
    return chat?.peers.find((id) => id !== me);
  }
}

function keyOf({ app, id }: Chat): string {
  return `${app}/${id}`;
}

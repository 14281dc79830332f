import { Component, derived, inject } from '@app/kit';
import { People, type Person } from '@app/data/people/people.models';
import { ownRecords } from '@app/features/account/profile';
import '@app/shared/lists/long-rows.component';
import { searchedList } from '@app/shared/search/searched-list';
import '@app/shared/search/searched-list.component';
import '../chat-login.component';
import { ChatPeersService } from '../chat-peers.service';
import type { Chat } from '../chat.models';
import './chat-list-item.component';
import template from './user-chat-list.component.html';

/** The chats that the attendee has had, and a search for the other one's name. */
@Component({ selector: 'txUserChatList', template })
export class UserChatListComponent {
  private readonly navigation = inject('$txNavigation');
  private readonly peers = inject(ChatPeersService);
  private readonly people = inject(People).cache;
  private readonly service = inject('$txChatService');
  private readonly token = inject('$txAuthToken');

  readonly records = ownRecords({ lists: { chats: () => this.peers.sync() } });

  readonly getChats = derived(
    () => [this.service.getChats(), this.getPerson()?.id],
    (chats): readonly Chat[] => chats.filter((chat) => this.doesChatIncludeUser(chat)),
  );
  readonly list = searchedList(
    () => this.getChats(),
    (chat) => [this.getSender(chat)?.getFullName()],
    () => [this.people.query()],
  );

  $onInit(): void {
    this.navigation.stamp();
  }

  isVisitor(): boolean {
    return !this.token.isAuthenticated();
  }

  /** Whether it is certain that there are none: then it is time to look for somebody. */
  hasNoChats(): boolean {
    const { lists, state } = this.records;
    return this.getChats().length === 0 && state === 'shown' && lists.chats === 'loaded';
  }

  getSender(chat: Chat): Person | undefined {
    return this.peers.of(chat);
  }

  /** A chat shows once something was said. */
  doesChatIncludeUser({ peers, r_last_message }: Chat): boolean {
    const me = this.getPerson()?.id;
    return me !== undefined && peers.includes(me) && !!r_last_message;
  }

  getPerson(): Person | undefined {
    return this.token.getPerson();
  }
}

import { Component, derived, inject } from '@app/kit';
import { People, type Person } from '@app/data/people/people.models';
import { ownRecords } from '@app/features/account/profile';
import '@app/shared/lists/long-rows.component';
import '@app/shared/records/records-notice.component';
import { searchText } from '@app/shared/search/search-text';
import type { AppComponent } from '@app/shell/app/app.component';
import '../chat-login.component';
import { ChatPeersService } from '../chat-peers.service';
import type { Chat } from '../chat.models';
import './chat-list-item.component';
import template from './user-chat-list.component.html';

/** The chats that the attendee has had, and a search for the other one's name. */
@Component({ selector: 'txUserChatList', require: { txApp: '^^txApp' }, template })
export class UserChatListComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  search = '';
  chats: readonly Chat[] = [];
  filtered_chats: readonly Chat[] = [];

  private readonly People = inject(People);
  private readonly navigation = inject('$txNavigation');
  private readonly peers = inject(ChatPeersService);
  private readonly service = inject('$txChatService');
  private readonly token = inject('$txAuthToken');

  readonly records = ownRecords({ lists: { chats: () => this.peers.sync() } });

  readonly getChatsFromCache = derived(
    () => [this.service.getChats()],
    (chats) => chats.filter((chat) => this.doesChatIncludeUser(chat)),
  );

  readonly getFilteredChatsFromCache = derived(
    () => [this.getChatsFromCache(), this.search, this.People.cache.query()],
    (chats) => chats.filter((chat) => this.isChatSearched(chat)),
  );

  $onInit(): void {
    this.navigation.stamp();
  }

  $doCheck(): void {
    if (!this.getPerson()) return;
    this.chats = this.getChatsFromCache();
    this.filtered_chats = this.getFilteredChatsFromCache();
  }

  isVisitor(): boolean {
    return !this.token.isAuthenticated();
  }

  /** Whether it is certain that there are none: then it is time to look for somebody. */
  hasNoChats(): boolean {
    const { lists, state } = this.records;
    return this.chats.length === 0 && state === 'shown' && lists.chats === 'loaded';
  }

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  getSender(chat: Chat): Person | undefined {
    return this.peers.of(chat);
  }

  getChats(): readonly Chat[] {
    return this.chats;
  }

  getFilteredChats(): readonly Chat[] {
    return this.filtered_chats;
  }

  /** A chat shows once something was said. */
  doesChatIncludeUser({ peers, r_last_message }: Chat): boolean {
    const me = this.getPerson()?.id;
    return me !== undefined && peers.includes(me) && !!r_last_message;
  }

  isChatSearched(chat: Chat): boolean {
    const wanted = searchText(this.search);
    return !wanted || searchText(this.getSender(chat)?.getFullName()).includes(wanted);
  }

  getPerson(): Person | undefined {
    return this.token.getPerson();
  }
}

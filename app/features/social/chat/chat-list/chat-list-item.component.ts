import { Component, inject } from '@app/kit';
import { People, type Person } from '@app/data/people/people.models';
import '@app/shared/dates/date.filters';
import '@app/shared/people/person-icon.component';
import { ChatPeersService } from '../chat-peers.service';
import type { Chat } from '../chat.models';
import template from './chat-list-item.component.html';
import style from './chat-list-item.component.css';

/** With whom a chat is, and what was said last. */
@Component({
  selector: 'txChatListItem',
  inputs: { chat: '<' },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class ChatListItemComponent {
  chat!: Chat;
  private readonly $state = inject('$state');
  private readonly People = inject(People);
  private readonly routes = inject('ChatRoutes');
  private readonly peers = inject(ChatPeersService);
  private readonly token = inject('$txAuthToken');

  open(): void {
    void this.$state.go(this.routes.CHAT, { chatId: this.chat.id });
  }

  getPeer(): Person | undefined {
    return this.peers.of(this.chat);
  }

  getLastMessage(): string {
    const last = this.chat.r_last_message;
    return last ? `${this.getSenderName(last.sender)}: ${last.text}` : '';
  }

  private getSenderName(id: number): string {
    return this.isMe(id) ? 'You' : (this.People.cache.single(id)?.getFullName() ?? '-');
  }

  private isMe(id: number): boolean {
    return id === this.token.getPerson()?.id;
  }
}

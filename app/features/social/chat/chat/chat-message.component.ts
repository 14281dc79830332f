import { Component, inject } from '@app/kit';
import { People, type Person } from '@app/data/people/people.models';
import { formatDate } from '@app/shared/dates/dates';
import '@app/shared/people/person-icon.component';
import type { ChatMessage } from '../chat.models';
import style from './chat-message.component.css';

/** What somebody has written, beside their picture: one's own on the far side. */
@Component({
  selector: 'txChatMessage',
  inputs: { message: '<' },
  template: `
    <tx-person-icon-vd
      ng-style="{ order: $ctrl.getIconFlexOrder() }"
      person="$ctrl.getSender()"
    ></tx-person-icon-vd>
    <p ng-class="{ 'is-own': $ctrl.isUserSending() }" ng-style="$ctrl.getMessageCSSStyle()">
      <span class="tx-visually-hidden">{{ $ctrl.getSender().getFullName() }}</span>
      <bdi title="{{ $ctrl.getTime() }}">{{ $ctrl.getMessage() }}</bdi>
    </p>
  `,
  style,
})
export class ChatMessageComponent {
  message!: ChatMessage;
  private readonly People = inject(People);
  private readonly token = inject('$txAuthToken');

  isUserSending(): boolean {
    return this.message.sender === this.token.getPerson()?.id;
  }

  getIconFlexOrder(): string {
    return this.isUserSending() ? '1' : '0';
  }

  getMessageCSSStyle(): { textAlign: string } {
    return { textAlign: this.isUserSending() ? 'end' : 'start' };
  }

  getSender(): Person | undefined {
    return this.People.cache.single(this.message.sender);
  }

  getMessage(): string {
    return this.message.text;
  }

  getTime(): string {
    return formatDate(this.message.created, 'h:mmA');
  }
}

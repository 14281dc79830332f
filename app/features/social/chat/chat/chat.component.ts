import type { IPromise } from 'angular';
import { Component, derived, inject, lifetime } from '@app/kit';
import { BrowserVisibilityService } from '@app/data/device/browser-visibility.service';
import type { Person } from '@app/data/people/people.models';
import { Outbox } from '@app/shared/forms/outbox';
import { ownRecords } from '@app/features/account/profile';
import '@app/features/directory/people';
import { formatDate, type Moment } from '@app/shared/dates/dates';
import '@app/shared/lists/long-rows.component';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../chat-login.component';
import { ChatPeersService } from '../chat-peers.service';
import { Chat, ChatMessage, isUnread } from '../chat.models';
import './chat-message.component';
import template from './chat.component.html';
import style from './chat.component.css';

/** Messages that lie further apart get a time of their own. */
const BREAK = 5 * 60_000;
/** As long as a new message takes to unfold. */
const UNFOLDING = 500;

/** A conversation of two people, for nobody else to see. */
@Component({
  selector: 'txChat',
  inputs: { chatId: '<' },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class ChatComponent {
  chatId!: number;
  txApp!: Pick<AppComponent, 'getUrlName'>;

  private readonly Chat = inject(Chat);
  private readonly ChatMessage = inject(ChatMessage);
  private readonly life = lifetime();
  private readonly navigation = inject('$txNavigation');
  private readonly peers = inject(ChatPeersService);
  private readonly service = inject('$txChatService');
  private readonly token = inject('$txAuthToken');
  private readonly visibility = inject(BrowserVisibilityService);
  private hasOpened = false;
  /** The messages are all here. */
  private hasRead = false;
  /** Who hears the page is told what comes from now on, not all that was said before. */
  isTold = false;
  /** The server has not heard that the chat was read. */
  private isReadLost = false;
  /** The messages that have just come. */
  private readonly fresh = new Set<number>();

  readonly records = ownRecords({
    record: { cached: () => this.getChat(), ask: () => this.peers.sync() },
    lists: { messages: () => this.syncChatMessages() },
  });

  readonly outbox = new Outbox<ChatMessage>({
    place: () => `chat ${this.chatId}`,
    getListed: () => (this.hasRead ? this.getMessages() : undefined),
    isOwn: ({ sender }) => sender === this.getPerson()?.id,
    ask: () => this.syncChatMessages(),
  });

  /** Earliest first. */
  readonly getMessages = derived(
    () => [this.ChatMessage.cache.query({ chat: this.chatId })],
    (messages) => [...messages].sort((a, b) => +a.created - +b.created || a.id - b.id),
  );

  /** The messages that a time stands before, by id: a row gets a newer record a moment after the list. */
  private readonly breaks = derived(
    () => [this.getMessages()],
    (messages) => {
      const starts = messages.filter(({ created }, place) =>
        this.isTimeBreak(created, messages[place - 1]?.created),
      );
      return new Set(starts.map(({ id }) => id));
    },
  );

  constructor() {
    const scope = inject('$scope');
    scope.$watch(
      () => this.getChat() && (this.getUnread() ?? 'read'),
      (state) => {
        if (!state || (this.hasOpened && state === 'read')) return;
        this.hasOpened = true;
        this.sendRead();
      },
    );
    scope.$watch(this.getMessages, (now: ChatMessage[], before: ChatMessage[]) =>
      this.unfold(now, before),
    );
  }

  $onInit(): void {
    this.navigation.stamp();
  }

  isVisitor(): boolean {
    return !this.token.isAuthenticated();
  }

  sendRead(): void {
    this.isReadLost = false;
    this.Chat.markread(this.getAppUrl(), this.chatId).catch(() => (this.isReadLost = true));
  }

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  /** Nothing for a chat of others. */
  getChat(): Chat | undefined {
    return this.service.getChats().find(({ id }) => id === this.chatId);
  }

  syncChatMessages(): IPromise<void> {
    const app = this.getAppUrl();
    if (this.isReadLost) this.sendRead();
    return this.ChatMessage.query({ app, chat: this.chatId }).$promise.then((messages) => {
      this.ChatMessage.cache.push(messages, app);
      this.hasRead = true;
      this.life.after(UNFOLDING, () => (this.isTold = true));
    });
  }

  getRecipient(): Person | undefined {
    return this.peers.of(this.getChat());
  }

  getPerson(): Person | undefined {
    return this.token.getPerson();
  }

  /** The field is free at once for the next message; one that does not get through comes back to it. */
  get chatmessage(): string {
    const { sending = '', text } = this.outbox.draft;
    return text.slice(sending.length).trimStart();
  }
  set chatmessage(typed: string) {
    const { draft } = this.outbox;
    draft.text = [draft.sending, typed].filter(Boolean).join('\n');
  }

  async onSubmitMessage(): Promise<void> {
    if (!this.chatmessage.trim()) return;
    const { chatId: chat } = this;
    const app = this.getAppUrl();
    await this.outbox.send(async (text) =>
      this.ChatMessage.cache.push(await new this.ChatMessage({ app, chat, text }).$save(), app),
    );
  }

  isTimeBreak(time: Moment, previous: Moment): boolean {
    return previous == null || Math.abs(+time! - +previous) > BREAK;
  }

  getMessageTime({ created }: Pick<ChatMessage, 'created'>): string {
    return formatDate(created, 'h:mmA');
  }

  hasTime({ id }: ChatMessage): boolean {
    return this.breaks().has(id);
  }

  isFresh({ id }: ChatMessage): boolean {
    return this.fresh.has(id);
  }

  /** When the other one wrote the last message, and this attendee, who sees it, has not been noted as its reader. */
  private getUnread(): string | undefined {
    const me = this.getPerson()!.id;
    const last = this.getChat()!.r_last_message;
    return isUnread(last, me) && this.visibility.visible ? last.created : undefined;
  }

  /** Older messages, which the server adds to what was here, stand at once: so many could not unfold smoothly. */
  private unfold(now: readonly ChatMessage[], before: readonly ChatMessage[]): void {
    const last = before.at(-1)?.id;
    const place = now.findIndex(({ id }) => id === last);
    if (place < 0) return;
    const added = now.slice(place + 1);
    added.forEach(({ id }) => this.fresh.add(id));
    this.life.after(UNFOLDING, () => added.forEach(({ id }) => this.fresh.delete(id)));
  }
}

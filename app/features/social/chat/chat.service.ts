import type { IPromise } from 'angular';
import type { Observable } from 'rxjs';
import { derived, inject, Injectable, watched } from '@app/kit';
import '@app/data/loading/resource.service';
import { Chat, ChatMessage, isUnread } from './chat.models';

declare module '@app/kit' {
  interface Services {
    $txChatService: ChatService;
  }
}

/** The chats of whoever is signed in: none before it is known who that is. */
@Injectable('$txChatService')
export class ChatService {
  private readonly messages = inject(ChatMessage).cache;
  private readonly chats = inject(Chat).cache;
  private readonly fetch = inject('$txResourceService').curryQueryResourceFetcher(inject(Chat));
  private readonly params = inject('$uiRouterGlobals').params;
  private readonly token = inject('$txAuthToken');

  readonly getChats = derived(
    () => [this.chats.query(), this.getPersonId()],
    (chats, me) => (me === undefined ? [] : chats.filter(({ peers }) => peers.includes(me))),
  );

  private readonly badge$ = watched(
    derived(
      () => [this.getChats(), this.getPersonId()],
      (chats, me) => chats.filter(({ r_last_message: last }) => isUnread(last, me!)).length,
    ),
  );

  /** How many chats end with something unread: now, and whenever it is another number. */
  getBadgeNumber(): Observable<number> {
    return this.badge$;
  }

  getMessages(): readonly ChatMessage[] {
    const own = this.getChats().map(({ id }) => id);
    return this.messages.query(({ chat }) => own.includes(chat));
  }

  getUnreadMessages(): readonly ChatMessage[] {
    const me = this.getPersonId();
    return this.getMessages().filter((message) => isUnread(message, me!));
  }

  /** Reads the chats again. */
  syncChat(): IPromise<void> {
    return this.fetch(this.getAppUrl());
  }

  private getAppUrl(): string {
    return this.params['appUrl'] as string;
  }

  private getPersonId(): number | undefined {
    return this.token.getPerson()?.id;
  }
}

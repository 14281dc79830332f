import { inject, Injectable } from '@app/kit';
import { ChatMessage } from './chat.models';

/**
 * What has been typed into chats and is not sent yet. It outlives the screen: a message that did not get through comes
 * back to its chat, also when its sender has gone elsewhere meanwhile.
 */
@Injectable()
export class ChatDraftsService {
  private readonly ChatMessage = inject(ChatMessage);
  private readonly token = inject('$txAuthToken');
  private readonly drafts = new Map<string, ChatMessage>();

  of(app: string, chat: number): ChatMessage {
    const key = [this.token.getUsername(), app, chat].join('/');
    let draft = this.drafts.get(key);
    if (!draft) {
      draft = new this.ChatMessage({ app, chat, text: '' });
      this.drafts.set(key, draft);
    }
    return draft;
  }
}

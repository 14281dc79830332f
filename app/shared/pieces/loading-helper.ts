import { provide } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    LoadingHelper: typeof LoadingMessages;
  }
}

/** What is being loaded, in words, the oldest first. */
export class LoadingMessages {
  private readonly messages: string[] = [];

  /** Gives a function that removes the message again. */
  push(message: string): () => void {
    this.messages.push(message);
    return () => this.remove(message);
  }

  remove(message: string): void {
    const at = this.messages.indexOf(message);
    if (at >= 0) this.messages.splice(at, 1);
  }

  isLoading(): boolean {
    return this.messages.length > 0;
  }

  getMessages(): readonly string[] {
    return this.messages;
  }

  getFirstMessage(): string | undefined {
    return this.messages[0];
  }
}

provide('LoadingHelper', () => LoadingMessages);

import { v4 as uuid } from 'uuid';
import { Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txNotificationsBanner: NotificationsBannerService;
  }
}

export interface BannerMessage {
  /** For whoever reads the code: the banner has a text of its own. */
  message: string;
  /** Leads to what waits for the attendee. */
  onClick: () => void;
  onDismiss: () => void;
}

/** What waits for the attendee, and shows below the bar at the top until they have seen it. */
@Injectable('$txNotificationsBanner')
export class NotificationsBannerService {
  /** By id, the oldest first. */
  readonly messages = new Map<string, BannerMessage>();

  /** Gives the message's id. */
  show(message: string, onClick: () => void, onDismiss: () => void): string {
    const id = uuid();
    this.messages.set(id, { message, onClick, onDismiss });
    return id;
  }

  dismiss(id: string): boolean {
    this.messages.get(id)?.onDismiss();
    return this.messages.delete(id);
  }

  dismissAll(): void {
    // Each dismissal changes the map.
    for (const id of [...this.messages.keys()]) this.dismiss(id);
  }

  isDismissed(id: string): boolean {
    return !this.messages.has(id);
  }
}

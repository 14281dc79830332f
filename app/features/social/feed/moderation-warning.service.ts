import { Injectable, Pipe } from '@app/kit';
import type { Moderation } from './feed.models';

declare module '@app/kit' {
  interface Services {
    $txModerationWarning: ModerationWarningService;
  }
}

const KEY = 'suppress-feed-moderation';

/** Whether the attendee still wants to be told that posts wait for an organiser. */
@Injectable('$txModerationWarning')
export class ModerationWarningService {
  isSupressed(): boolean {
    return !!localStorage.getItem(KEY);
  }

  supressWarnings(): void {
    localStorage.setItem(KEY, 'true');
  }

  unsupressWarnings(): void {
    localStorage.removeItem(KEY);
  }
}

/** `posts | filterModeration: true`: only what an organiser has accepted. */
@Pipe({ name: 'filterModeration' })
export class FilterModerationPipe {
  transform<T extends { moderation: Moderation }>(
    records?: readonly T[],
    isModerated?: boolean,
  ): readonly T[] | undefined {
    if (isModerated !== true) return records;
    return records?.filter(({ moderation }) => moderation === 'accepted');
  }
}

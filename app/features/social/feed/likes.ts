import { OwnPersonService } from '@app/features/account/profile';
import { askAfterLoss } from '@app/data/requests/send-once';
import { inject } from '@app/kit';

/** What can be liked: a post or a comment. */
interface Liked {
  /** Who likes it, as it is then. */
  getLikes(): readonly number[];
  send(verb: 'like' | 'unlike'): PromiseLike<unknown>;
  /** `next` makes the new list of the one there is. */
  change(next: (likes: readonly number[]) => number[]): void;
  /** Reads it from the server again. */
  ask(): Promise<unknown>;
}

/** Likes a post or a comment in the attendee's name, or takes that back; one tap at a time. */
export class Likes {
  private readonly failures = inject('$txFailures');
  private readonly own = inject(OwnPersonService);
  private readonly token = inject('$txAuthToken');
  private isRunning = false;

  /** Nothing while nobody is signed in. */
  isMine(likes: readonly number[]): boolean | undefined {
    const me = this.token.getPerson();
    return me && likes.includes(me.id);
  }

  /**
   * The message about this like may come before its answer, or alone, and others may like it meanwhile.
   *
   * Whoever taps before their profile has come wants to like: what turns out to be liked stays so.
   */
  async toggle({ getLikes, send, change, ask }: Liked): Promise<void> {
    if (this.isRunning) return;
    this.isRunning = true;
    const known = this.token.getPerson();
    const likes = getLikes();
    let isLiked = false;
    try {
      const me = (known ?? (await this.own.ready()))?.id;
      isLiked = me !== undefined && !likes.includes(me);
      if (isLiked || known) {
        await send(isLiked ? 'like' : 'unlike');
        change((latest) => [...latest.filter((id) => id !== me), ...(isLiked ? [me!] : [])]);
      }
    } catch (failure) {
      // Told to try again, they would take their like back.
      await askAfterLoss(ask);
      if (this.isMine(getLikes()) !== isLiked) this.failures.tell(failure);
    }
    this.isRunning = false;
  }
}

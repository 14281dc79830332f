import { OwnPersonService } from '@app/features/account/profile';
import { wait } from '@app/data/loading/wait';
import { inject } from '@app/kit';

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
   * `getLikes` gives the list as it is then: the message about this like may come before its answer, or alone, and
   * others may like it meanwhile. `change` gets what makes the new list of that one.
   *
   * Whoever taps before their profile has come wants to like: what turns out to be liked stays so.
   */
  async toggle(
    getLikes: () => readonly number[],
    send: (verb: 'like' | 'unlike') => PromiseLike<unknown>,
    change: (next: (likes: readonly number[]) => number[]) => void,
  ): Promise<void> {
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
      // Where the answer alone is lost, the message may be just behind: a busy page takes them in bursts.
      if (!((failure as { status?: number }).status! > 0)) await wait(400);
      // Told to try again, they would take it back.
      if (this.isMine(getLikes()) !== isLiked) this.failures.tell(failure);
    }
    this.isRunning = false;
  }
}

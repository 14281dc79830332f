import { delayWhen, fromEvent, race, timer, type Subscription } from 'rxjs';
import { isRefusal } from '../requests/send-once';
import { LATE } from './throttle';

const LONGEST_PAUSE = 15 * 60_000;
const SPREAD = 3000;
/** Perhaps the login could not be renewed just now, or a hall behind one address is asking too much at once. */
const PASSING = [401, 429];

/** A hall whose network is back must not ask in one stroke: each who listens hears of it a little later. */
export const networkBack$ = fromEvent(window, 'online').pipe(
  delayWhen(() => timer(Math.random() * SPREAD)),
);

/**
 * Asks the server until an answer comes: some 10 s after a failure, then ever more seldom, and soon after the network is
 * back. Nobody is disturbed by that, and an answer that is late still serves.
 */
export class LastingRequest {
  /** "failed" tells whoever waits that nothing came in 10 s, or that it got lost. What was "loaded" serves on. */
  state: 'loading' | 'loaded' | 'failed' = 'loading';
  private turn = 0;
  /** Only of what it has sent by itself: whoever taps RETRY must not wait longer for that. */
  private losses = 0;
  private hasEnded = false;
  private late?: Subscription;
  private next?: Subscription;

  constructor(private readonly ask: () => PromiseLike<unknown>) {}

  /** Also for what may be old, and for RETRY. Gives what comes of this one request. */
  send(): PromiseLike<unknown> {
    if (this.state === 'failed') this.state = 'loading';
    return this.sendNow();
  }

  /** For good: nobody waits any more, and whoever sends it all the same asks for nothing. */
  end(): void {
    this.stop();
    this.hasEnded = true;
  }

  private sendNow(): PromiseLike<unknown> {
    if (this.hasEnded) return Promise.resolve();
    this.next?.unsubscribe();
    this.next = undefined;
    // From the first time on: whoever waits does not care how often it was asked for since.
    this.late ??= timer(LATE).subscribe(() => this.lose());
    const turn = ++this.turn;
    const answer = this.ask();
    answer.then(
      () => this.come(turn),
      (failure: unknown) => {
        // One that was late already has been lost once.
        if (turn === this.turn && !this.next && !this.hasEnded) this.lose(failure);
      },
    );
    return answer;
  }

  private come(turn: number): void {
    this.state = 'loaded';
    // A later one was sent for a reason.
    if (turn < this.turn) return;
    this.losses = 0;
    this.stop();
  }

  private lose(failure?: unknown): void {
    this.stop();
    if (this.state === 'loading') this.state = 'failed';
    if (isRefusal(failure) && !PASSING.includes((failure as { status: number }).status)) return;
    // Without any answer it may only be slow: to ask beside it would make it slower.
    const losses = failure ? this.losses : this.losses + 1;
    const pause = Math.min(LATE * 4 ** losses, LONGEST_PAUSE);
    const next$ = race(networkBack$, timer(pause * (0.5 + Math.random())));
    this.next = next$.subscribe(() => {
      this.losses++;
      void this.sendNow();
    });
  }

  private stop(): void {
    this.late?.unsubscribe();
    this.next?.unsubscribe();
    this.late = this.next = undefined;
  }
}

import type { Observable, Subscription } from 'rxjs';
import { inject, later } from './inject';
import { afterPicture, intoPage } from './zone';

/** What a screen starts and what ends with it. */
export interface Lifetime {
  /** Follows a stream until the screen is left. */
  follow<T>(
    stream: Observable<T>,
    next: (value: T) => void,
    error?: (reason: unknown) => void,
  ): Subscription;
  after(milliseconds: number, work: () => void): void;
  every(milliseconds: number, work: () => void): void;
  /** For what may come a moment later than the rest of the screen. */
  afterPicture(work: () => void): void;
  onEnd(work: () => void): void;
  /**
   * Ask it before an answer leads to another screen. Who is on the way to one already may still come back, where that one
   * does not load: it waits until they have arrived somewhere.
   */
  stays(): Promise<boolean>;
}

/** Call it in a field of a component or directive: `private readonly life = lifetime();` */
export function lifetime(): Lifetime {
  const scope = inject('$scope');
  const router = later('$uiRouterGlobals');
  const onEnd = (work: () => void) => void scope.$on('$destroy', work);
  let hasEnded = false;
  onEnd(() => (hasEnded = true));
  return {
    follow(stream, next, error) {
      const subscription = stream.subscribe({ next, error });
      onEnd(() => subscription.unsubscribe());
      return subscription;
    },
    after(milliseconds, work) {
      const timer = setTimeout(work, milliseconds);
      onEnd(() => clearTimeout(timer));
    },
    every(milliseconds, work) {
      const timer = setInterval(work, milliseconds);
      onEnd(() => clearInterval(timer));
    },
    afterPicture: (work) => onEnd(afterPicture(intoPage(work))),
    onEnd,
    async stays() {
      const arrived = () => undefined;
      // Another tap may take over meanwhile.
      while (!hasEnded && router().transition) {
        await router().transition!.promise.then(arrived, arrived);
      }
      return !hasEnded;
    },
  };
}

import type { IPromise } from 'angular';
import { outsidePage } from '@app/kit';
import { stopwatch } from './wait';

/** After so long a request without an answer counts as lost, though its answer still serves when it comes. */
export const LATE = 10_000;

/** For how long one request serves all who ask. */
export const FETCH_WINDOW = 60_000;

interface Window<R> {
  /** In milliseconds. */
  getLeft: () => number;
  result: R;
}

/** How often all answers have been forgotten. */
let age = 0;

/** From here on whoever asks gets a new answer: somebody else has signed in, or messages were missed. */
export function forgetAnswers(): void {
  age++;
}

/** Gives for how long, from now on, an answer that is asked for now serves others, too. */
export function servingFor(length = FETCH_WINDOW): () => number {
  const getAge = stopwatch();
  const then = age;
  return () => (then === age ? length - getAge() : 0);
}

/**
 * Runs `work` at most once a window. Calls inside a window get the latest run's result, and cause one
 * more run when it ends, with the last call's arguments. That run opens a window too, so that two runs
 * are never closer than that (which the throttles of the usual libraries do not hold).
 */
export function throttle<A extends unknown[], R>(
  work: (...args: A) => R,
  length = FETCH_WINDOW,
  /** Gives a function that ends the window early. */
  onRun?: (result: R, end: () => void) => void,
): (...args: A) => R {
  let window: Window<R> | undefined;
  let atTheEnd: ReturnType<typeof setTimeout> | undefined;
  let latestArgs: A;

  function run(): R {
    clearTimeout(atTheEnd);
    atTheEnd = undefined;
    const opened = { getLeft: servingFor(length) } as Window<R>;
    window = opened;
    opened.result = work(...latestArgs);
    onRun?.(opened.result, () => {
      if (window === opened) window = undefined;
    });
    return opened.result;
  }

  return (...args) => {
    latestArgs = args;
    const left = window?.getLeft() ?? 0;
    if (!window || left <= 0) return run();
    atTheEnd ??= setTimeout(run, left);
    return window.result;
  };
}

/**
 * The same for a request; one that failed, or that hangs, may be sent again at once. Nobody may be waiting for it;
 * whoever is gets its failure all the same.
 */
export function throttleRequest<A extends unknown[]>(
  request: (...args: A) => IPromise<void>,
  length = FETCH_WINDOW,
): (...args: A) => IPromise<void> {
  return throttle(request, length, (answer, end) => {
    const late = outsidePage(() => setTimeout(end, LATE));
    answer.then(() => clearTimeout(late), end);
  });
}

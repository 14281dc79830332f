import type { IPromise } from 'angular';

/** For how long one request serves all who ask. */
export const FETCH_WINDOW = 60_000;

/**
 * Runs `work` at most once a window. Calls inside a window get the latest run's result, and cause one
 * more run when it ends, with the last call's arguments. That run opens a window too, so that two runs
 * are never closer than that (which the throttles of the usual libraries do not hold).
 */
export function throttle<A extends unknown[], R>(
  work: (...args: A) => R,
  window = FETCH_WINDOW,
): (...args: A) => R {
  let opened = -Infinity;
  let atTheEnd: ReturnType<typeof setTimeout> | undefined;
  let latestArgs: A;
  let latest: R;

  function run(): R {
    clearTimeout(atTheEnd);
    atTheEnd = undefined;
    opened = Date.now();
    latest = work(...latestArgs);
    return latest;
  }

  return (...args) => {
    latestArgs = args;
    const left = opened + window - Date.now();
    if (left <= 0) return run();
    atTheEnd ??= setTimeout(run, left);
    return latest;
  };
}

/** The same for a request. Nobody may be waiting for it; whoever is gets its failure all the same. */
export function throttleRequest<A extends unknown[]>(
  request: (...args: A) => IPromise<void>,
  window = FETCH_WINDOW,
): (...args: A) => IPromise<void> {
  return throttle((...args) => {
    const answer = request(...args);
    answer.catch(() => undefined);
    return answer;
  }, window);
}

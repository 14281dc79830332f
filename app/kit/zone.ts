// Types only: the page loads it before all others ("polyfills" in angular.json).
import type {} from 'zone.js';

/**
 * A digest follows each event that the page was told of inside its zone.
 * Callbacks from outside (plugins, the realtime client, third-party scripts) are told to it with
 * `intoPage()`; work that changes no screen runs with `outsidePage()`, so that it starts no digest.
 */
export function intoPage<A extends unknown[], R>(callback: (...args: A) => R): (...args: A) => R {
  const page = Zone.current;
  return (...args) => page.run(callback, undefined, args);
}

export function outsidePage<T>(work: () => T): T {
  return Zone.root.run(work);
}

/**
 * Runs once the screen shows what has changed so far, outside the page's zone. Call what it gives to call it off.
 */
export function afterPicture(work: () => void): () => void {
  return outsidePage(() => {
    // The next frame is still to be painted when the first of both is called.
    let next = requestAnimationFrame(() => (next = requestAnimationFrame(work)));
    return () => cancelAnimationFrame(next);
  });
}

import type { IPromise, IQService } from 'angular';

declare global {
  /**
   * What the page has asked for before its scripts had loaded. `take` gives an answer's body once, and
   * only while it is still meant for whoever reads it.
   */
  var EARLY: { take(url: string): Promise<unknown> | undefined } | undefined;
}

/** The body that the page has asked for early; `ask` sends the request when there is none, or when that failed. */
export function readEarly<T>($q: IQService, url: string, ask: () => IPromise<T>): IPromise<T> {
  const early = globalThis.EARLY?.take(url) as Promise<T> | undefined;
  return early ? $q.when(early).catch(ask) : ask();
}

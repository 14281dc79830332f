import type { IPromise, IQService } from 'angular';

declare global {
  /**
   * What the page has asked for before its scripts had loaded. `take` gives an answer's body once, and
   * only while it is still meant for whoever reads it.
   */
  var EARLY: { take(url: string): Promise<unknown> | undefined } | undefined;
}

/** What the page has asked for early; `ask` serves when there is nothing, or when that failed. */
export function takeEarly<T>(key: string, ask: () => Promise<T>): Promise<T> {
  const early = globalThis.EARLY?.take(key) as Promise<T> | undefined;
  return early?.catch(ask) ?? ask();
}

/** The body that the page has asked for early; `ask` sends the request when there is none, or when that failed. */
export function readEarly<T>($q: IQService, url: string, ask: () => IPromise<T>): IPromise<T> {
  const early = globalThis.EARLY?.take(url) as Promise<T> | undefined;
  return early ? $q.when(early).catch(ask) : ask();
}

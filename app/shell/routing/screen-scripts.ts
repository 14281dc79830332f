import type { Transition } from '@uirouter/angularjs';
import { concatMap, fromEvent, startWith } from 'rxjs';
import { inject, outsidePage } from '@app/kit';
import { isNative } from '@app/data/device/native';
import { SCRIPTS_FILE } from '@app/data/environment/constants';
import { afterFirstScreen } from '@app/data/loading/first-screen';
import { inTime, wait } from '@app/data/loading/wait';
import { loadAnew, ScriptsLost } from '../opening/load-anew';

/** How long a tap waits for a screen's scripts. At the page's start the splash tells of a longer wait. */
const PATIENCE = 10_000;

/** Loads the scripts of the screens that a transition opens, with what such screens share. */
export async function loadScreens(transition: Transition): Promise<void> {
  const lazy = transition.entering().filter(({ lazyLoad }) => lazyLoad);
  if (lazy.length === 0) return;
  try {
    const screens = lazy.map((state) => state.lazyLoad!(transition, state));
    const loading = Promise.all([import('@app/shared/screen-parts'), ...screens]);
    const loaded = await (transition.from().name ? inTime(loading, PATIENCE) : loading);
    if (!loaded) throw new Error('The scripts of the screen hang.');
  } catch (error) {
    await openAnew(transition, error);
  }
}

/**
 * The page may be older than the server's files. Where that does not help, the way to the screen fails; who has gone
 * elsewhere meanwhile stays there.
 */
async function openAnew(transition: Transition, error: unknown): Promise<void> {
  const { stateService } = transition.router;
  const address = stateService.href(transition.to(), transition.params(), { absolute: true });
  if (await loadAnew(address, transition.isActive)) return new Promise(() => undefined);
  if (transition.isActive()) throw new ScriptsLost('The screen did not load.', { cause: error });
}

/**
 * Fetches the scripts of all screens while the page rests, one after the other: without a network, too, each screen
 * opens, for its records are here. A phone build has them already.
 */
export function fetchScreensAhead(): void {
  const { connection } = navigator as { connection?: { saveData: boolean } };
  if (isNative() || connection?.saveData) return;
  const { pendingRequests } = inject('$http');
  const lost = new Set<string>();

  const fetchAll = async () => {
    await afterFirstScreen();
    const answer = await fetch(SCRIPTS_FILE);
    for (const file of (await answer.json()) as string[]) {
      while (pendingRequests.length > 0) await wait(200);
      // Of one that broke off, something has come.
      if (hasCome(file) && !lost.has(file)) continue;
      if (await preload(file)) lost.delete(file);
      else lost.add(file);
    }
  };
  // What was lost comes when the network is back.
  const online$ = fromEvent(window, 'online').pipe(startWith(undefined));
  outsidePage(() => online$.pipe(concatMap(() => fetchAll().catch(() => undefined))).subscribe());
}

/** Whether the page has asked for a file and got it: some hosts would be asked anew. */
function hasCome(file: string): boolean {
  const { href } = new URL(file, document.baseURI);
  const requests = performance.getEntriesByName(href) as PerformanceResourceTiming[];
  // The first is missing of what the browser had in memory, the second of what the host has confirmed.
  return requests.some(({ responseStart, decodedBodySize }) => responseStart || decodedBodySize);
}

/**
 * Fetches a file, and has the browser prepare it as a module only when it is here: up to Chromium 143 at least, a module
 * that was lost stays lost. Before iOS 17 the first tap prepares it.
 */
async function preload(href: string): Promise<boolean> {
  const link = document.createElement('link');
  const isHere = await new Promise<boolean>((resolve) => {
    Object.assign(link, {
      rel: 'preload',
      as: 'script',
      crossOrigin: '',
      href,
      fetchPriority: 'low',
      onload: () => resolve(true),
      onerror: () => resolve(false),
    });
    document.head.append(link);
  });
  if (isHere) link.rel = 'modulepreload';
  else takeLoss(href);
  return isHere;
}

/** The browser keeps the loss for whoever asks next: a script takes it that leaves the page at once, and so never runs. */
function takeLoss(src: string): void {
  const script = Object.assign(document.createElement('script'), { crossOrigin: '', src });
  document.head.append(script);
  document.implementation.createHTMLDocument().adoptNode(script);
}

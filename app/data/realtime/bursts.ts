import { intoPage, outsidePage } from '@app/kit';
import { wait } from '../loading/wait';

/** What a busy page has for its attendee between two bursts, in milliseconds. */
const PAUSE = 200;

/**
 * Hands messages on in their order: one by itself on the next turn, many in bursts. Each time costs the page a digest,
 * and a hall that votes sends dozens of messages a second.
 */
export function inBursts<T>(take: (message: T) => void): (message: T) => void {
  const waiting: T[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;
  let last = -PAUSE;
  const takeAll = intoPage(() => {
    timer = undefined;
    last = performance.now();
    for (const message of waiting.splice(0)) take(message);
  });
  return (message) => {
    waiting.push(message);
    const wait = Math.max(0, last + PAUSE - performance.now());
    timer ??= outsidePage(() => setTimeout(takeAll, wait));
  };
}

/** Settles when all messages that are here by now have been handed on. */
export const nextBurst = () => wait(PAUSE);

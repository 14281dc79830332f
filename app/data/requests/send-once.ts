import { isEqual } from 'es-toolkit';
import { forgetAnswers } from '../loading/throttle';
import { inTime } from '../loading/wait';
import { nextBurst } from '../realtime/bursts';

/** What its sender remembers of a request until the server is known to have it. */
export interface Attempt<W> {
  sent?: {
    what: W;
    /** The id of the newest record when it went out: its own has a higher one. */
    after: number;
    /** A list that would hold its record has come without it. A message may still tell of one. */
    isKnown?: boolean;
  };
}

/** The records among which that comes. */
export interface Coming<T, W> {
  /** Nothing while it is not known which there are. */
  getListed(): readonly T[] | undefined;
  isSent(record: T, what: W): boolean;
  /** Reads the latest of them. */
  ask(): PromiseLike<unknown>;
}

/** How long to wait for what the server may have all the same. */
const LONGEST = 5000;

/**
 * After a tap that failed: its answer alone may be lost. Settles when the server has told how things stand. Where it cannot
 * be asked, the event's channel may have brought it.
 */
export async function askAfterLoss(ask: () => PromiseLike<unknown>): Promise<void> {
  await inTime(ask(), LONGEST).catch(nextBurst);
}

/** The record of what went out, once the event's channel or a list has brought it. */
export function findSent<T extends { readonly id: number }, W>(
  { sent }: Attempt<W>,
  { getListed, isSent }: Coming<T, W>,
): T | undefined {
  return sent && getListed()?.find((record) => record.id > sent.after && isSent(record, sent.what));
}

/** Whether the server has said that it does not take it. A conflict may be with itself: browsers may repeat a request. */
export function isRefusal(failure: unknown): boolean {
  const { status = 0 } = (failure ?? {}) as { status?: number };
  return status >= 400 && status < 500 && status !== 409;
}

/**
 * Sends something once. Where a request fails, its answer alone may be lost: the record is looked for before this fails,
 * and before the same goes out again.
 */
export async function sendOnce<T extends { readonly id: number }, W, R>(
  attempt: Attempt<W>,
  what: W,
  coming: Coming<T, W>,
  send: () => PromiseLike<R>,
): Promise<R | T> {
  const look = async () => {
    const { sent } = attempt;
    if (sent && !sent.isKnown && !findSent(attempt, coming)) {
      forgetAnswers();
      // Where it comes too late for this, it still serves the next try.
      const known = coming.ask().then(() => (sent.isKnown = true));
      if (!(await inTime(known, LONGEST))) throw new Error('The list has not come.');
    }
    return findSent(attempt, coming);
  };
  if (!isEqual(attempt.sent?.what, what)) attempt.sent = undefined;
  const earlier = attempt.sent && (await look());
  if (earlier) return earlier;
  // Any record of before could be taken for this one while it is not known which there are.
  if (!coming.getListed()) await inTime(coming.ask(), LONGEST).catch(() => undefined);
  const listed = coming.getListed();
  const { sent } = attempt;
  const after = sent?.after ?? (listed && Math.max(0, ...listed.map(({ id }) => id)));
  const isOnline = navigator.onLine;
  attempt.sent = after === undefined ? undefined : { what, after };
  try {
    return await send();
  } catch (failure) {
    if (isRefusal(failure)) {
      attempt.sent = undefined;
      throw failure;
    }
    // What has never left the device cannot come: a record like it would be from another one.
    if (!isOnline) {
      attempt.sent = sent;
      throw failure;
    }
    // The event's channel may have brought it while the list was lost.
    const found = (await look().catch(() => undefined)) ?? findSent(attempt, coming);
    if (!found) throw failure;
    return found;
  }
}

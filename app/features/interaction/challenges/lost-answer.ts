/**
 * Whether a code that was sent is still to be judged: the network lost it, or the server could not take it. `response`
 * is what the game's screens hand on, a completed challenge or a failure.
 */
export function isLost(response: unknown): boolean {
  const { id, status = 0 } = (response ?? {}) as { id?: number; status?: number };
  return id === undefined && (status <= 0 || status >= 500);
}

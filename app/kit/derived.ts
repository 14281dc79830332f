/**
 * A value worked out from others, anew only when one of them is no longer the very same: caches give the
 * identical list until a change, so a screen may read this on each check.
 *
 *   readonly found = derived(() => [this.boards.query(), this.search], (boards, text) => ..);
 *
 * Name what the value really depends on: `person.personal_agenda`, not the person.
 */
export function derived<I extends unknown[], V>(
  inputs: () => [...I],
  work: (...inputs: [...I]) => V,
): () => V {
  let known: [...I] | undefined;
  let value: V;
  return () => {
    const now = inputs();
    if (!known?.every((input, index) => Object.is(input, now[index]))) {
      value = work(...now);
      known = now;
    }
    return value;
  };
}

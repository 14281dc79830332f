/**
 * A value worked out from others, anew only when one of them is no longer the very same: caches give the
 * identical list until a change, so a screen may read this on each digest.
 *
 *   readonly found = derived(() => [this.boards.query(), this.search], (boards, text) => ..);
 *
 * Name what the value really depends on: `person.personal_agenda`, not the person.
 */
export function derived<I extends unknown[], V>(
  inputs: () => [...I],
  work: (...inputs: Plain<I>) => V,
): () => V;
export function derived<V>(inputs: () => unknown[], work: (...inputs: unknown[]) => V): () => V {
  let known: unknown[] | undefined;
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

/** Has the compiler read the inputs off their list: the work may leave the last ones out. */
type Plain<I> = I extends infer Inputs extends unknown[] ? Inputs : never;

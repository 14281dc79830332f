/** A page that never gets to its first screen must not wait for ever. */
const LONGEST_WAIT = 6000;

let tell: () => void;
const shown = new Promise<void>((resolve) => {
  tell = resolve;
  setTimeout(resolve, LONGEST_WAIT);
});

/** The shell says so when the first screen stands. */
export function firstScreenStands(): void {
  tell();
}

/**
 * For what the first screen does not need (long lists, the realtime library, pictures of later screens): on a
 * slow phone each of them would hold it up.
 */
export async function afterFirstScreen(): Promise<void> {
  await shown;
  await new Promise<unknown>((resolve) => {
    // Safari has no idle callback; there a short wait serves.
    if ('requestIdleCallback' in window) requestIdleCallback(resolve, { timeout: 2000 });
    else setTimeout(resolve, 500);
  });
}

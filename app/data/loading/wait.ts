export const wait = (milliseconds: number) =>
  new Promise<undefined>((resolve) => setTimeout(resolve, milliseconds));

/** What comes within that time, else nothing: the rest goes on without it. */
export const inTime = <T>(awaited: PromiseLike<T>, milliseconds: number) =>
  Promise.race([awaited, wait(milliseconds)]);

/** Gives how many milliseconds have passed since it was called. */
export function stopwatch(): () => number {
  const clock = Date.now();
  const run = performance.now();
  // A device's clock may be put back, and the page's own stands still while a phone sleeps.
  return () => Math.max(Date.now() - clock, performance.now() - run);
}

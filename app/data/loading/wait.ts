export const wait = (milliseconds: number) =>
  new Promise<undefined>((resolve) => setTimeout(resolve, milliseconds));

/** What comes within that time, else nothing: the rest goes on without it. */
export const inTime = <T>(awaited: PromiseLike<T>, milliseconds: number) =>
  Promise.race([awaited, wait(milliseconds)]);

/** The link with which an iPhone has opened the app, until somebody follows it. Android's plugin keeps its own. */
let kept: string | undefined;
let follow = (link: string): void => void (kept = link);

/** An iPhone's shell looks for this function once the page has loaded, which is long before an event stands. */
export function keepOpenedLinks(): void {
  Object.assign(globalThis, { handleOpenURL: (link: string) => follow(link) });
}

export function followOpenedLinks(listener: (link: string) => void): void {
  follow = listener;
  if (kept !== undefined) listener(kept);
  kept = undefined;
}

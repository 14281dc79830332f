interface BrowserEntry {
  index: number;
  url: string | null;
}

/** What the browser's `navigation` tells. */
export interface BrowserHistory extends EventTarget {
  canGoBack: boolean;
  currentEntry: BrowserEntry | null;
  entries(): BrowserEntry[];
}

/**
 * How many entries right before the present one have the same address: "back" to them stays on the screen. Nothing where
 * the browser does not tell, as on most iPhones.
 */
export function countTwins(): number | undefined {
  const { navigation } = window as { navigation?: BrowserHistory };
  if (!navigation?.currentEntry) return undefined;
  const { index, url } = navigation.currentEntry;
  const entries = navigation.entries();
  let twins = 0;
  while (entries[index - twins - 1]?.url === url) twins++;
  return twins;
}

/** Addresses of the demo that records hold. */
export interface Addresses {
  home: string;
  /**
   * The same pages under this machine's other name. Links to the page's own host lead to its screens:
   * these leave it, as links to foreign sites do.
   */
  outside: string;
}

export function addressesOf(home: string): Addresses {
  const outside = home.includes('localhost')
    ? home.replace('localhost', '127.0.0.1')
    : home.replace('127.0.0.1', 'localhost');
  return { home, outside };
}

export function downloadAddress({ home }: Addresses, event: string, document: number): string {
  return `${home}api/apps/${event}/documents/${document}/download/`;
}

import { isPageUrl, parseAddress, safeUrl, wholeAddress } from '@app/data/requests/addresses';

/** The address that a link stands for; nothing when there is none, or when it would run as a script. */
export function readLink(link: string | null | undefined): string | undefined {
  const address = wholeAddress(link ?? '');
  return address && parseAddress(address) ? safeUrl(address) : undefined;
}

/** The host of a page's address, without its "www."; nothing for a mail address or a telephone number. */
export function hostOf(link: string): string | undefined {
  const address = readLink(link);
  const url = address ? parseAddress(address) : undefined;
  return url && isPageUrl(url) ? url.hostname.replace(/^www\./, '') : undefined;
}

/** Whether a web address lies on that host or on one below it. */
export function isOnHost(link: string, host: string): boolean {
  const own = hostOf(link);
  return !!own && !!host && (own === host || own.endsWith(`.${host}`));
}

export function withToken(address: string, token: string): string {
  const [, path, fragment] = /^([^#]*)(.*)$/s.exec(address)!;
  return `${path}${path!.includes('?') ? '&' : '?'}token=${encodeURIComponent(token)}${fragment}`;
}

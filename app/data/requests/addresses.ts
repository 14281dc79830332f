import { pathSegment } from '@app/api/path-segment';

/**
 * Values that come from outside (the page address, links, records) enter an address only through
 * these functions.
 */

/**
 * Fills the placeholders of an API path: `apiPath('apps/:app/sessions/:id/', { app, id })`. One without
 * a value is dropped together with the slash before it. A value can never change which path is called.
 */
export function apiPath(template: string, values: Record<string, unknown> = {}): string {
  return template.replace(/(\/?):([a-z_]+)/gi, (_match, slash: string, name: string) => {
    const value = values[name];
    return value == null || value === '' ? '' : slash + pathSegment(value);
  });
}

/** The names of a path's placeholders. */
export function placeholders(template: string): string[] {
  return [...template.matchAll(/:([a-z_]+)/gi)].map(([, name]) => name!);
}

/** Whether an address is one of the API's: same origin, and its path lies below the API's. */
export function isApiUrl(address: string, apiUrl: string): boolean {
  const url = parseAddress(address);
  const api = parseAddress(apiUrl);
  return !!url && !!api && url.origin === api.origin && url.pathname.startsWith(api.pathname);
}

/** Schemes of what runs as a script. AngularJS writes "unsafe:" before what it refuses. */
const SCRIPTS = ['javascript:', 'data:', 'vbscript:', 'unsafe:'];

/** An address that may be opened: nothing for one that would run as a script. */
export function safeUrl(address: string): string | undefined {
  const url = parseAddress(address);
  return url && SCRIPTS.includes(url.protocol) ? undefined : address;
}

/** "www.acme.test/about", as people type it. "/demo/modules/3" is none: it leads into this page. */
const WITHOUT_SCHEME = /^(?![a-z][a-z0-9+-]*:|[^/?#]*:\/\/)[^/?#]*[\p{L}\p{N}]\.[\p{L}\p{N}]/iu;

/** What may stand before an address: nothing, another one in a list of pictures, the start of a value in a style. */
const BEFORE = /(^|,\s+|url\(\s*["']?)(?=\/\/)/gi;

/**
 * "//host/path" takes the scheme of its page. An iPhone's build has one of its own, with which no other host is found.
 * Takes an address, or a text that holds some.
 */
export function withScheme(text: string): string {
  return text.replace(BEFORE, '$1https:');
}

/** The address that somebody typed, with the "https://" that was left out. */
export function wholeAddress(typed: string): string {
  const text = withScheme(typed.trim());
  return WITHOUT_SCHEME.test(text) ? `https://${text}` : text;
}

/** Leads to the device's mail or phone program. Nothing in the value can add a text or further receivers. */
export function contactUrl(scheme: 'mailto' | 'tel', value: string): string {
  return `${scheme}:${value.trim().replace(/[?&#]/g, encodeURIComponent)}`;
}

/** Whether it is a web address, or in a phone build one of the app's own. */
export const isPageUrl = ({ protocol }: URL) =>
  ['http:', 'https:', location.protocol].includes(protocol);

/** An address that may stand in a frame. */
export function frameUrl(typed: string | null | undefined): string | undefined {
  const address = wholeAddress(typed ?? '');
  const url = address ? parseAddress(address) : undefined;
  return url && isPageUrl(url) ? url.href : undefined;
}

/** Anybody can write a link with a `redirect`: only a path within this page counts. */
export function placeInPage(redirect = ''): string | undefined {
  const place = redirect.startsWith(location.origin)
    ? redirect.slice(location.origin.length)
    : redirect.replace(/^#!?/, '');
  return /^\/(?![/\\])/.test(place) ? place : undefined;
}

/** Whether what somebody typed is a whole web address. Only such a text may become a link. */
export function isWebAddress(text: string | null | undefined): boolean {
  if (!/^https?:/i.test(text ?? '')) return false;
  return !!parseAddress(text!)?.hostname;
}

/** The same address, where a "%" that stands for no character is written out: the router fails to decode it. */
export function decodable(address: string): string {
  return address.replace(/[^/?#&=]+/g, (part) => {
    try {
      decodeURIComponent(part);
      return part;
    } catch {
      return part.replaceAll('%', '%25');
    }
  });
}

/** Reads an address as the page would: a relative one stands for its own place. */
export function parseAddress(address: string): URL | undefined {
  try {
    return new URL(address, document.baseURI);
  } catch {
    return undefined;
  }
}

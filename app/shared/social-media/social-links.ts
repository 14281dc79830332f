import { uniqBy } from 'es-toolkit';
import { isWebAddress, wholeAddress } from '@app/data/requests/addresses';
import type { SocialMediaParser } from './parsers';

export interface SocialEntry {
  site: string;
  /** Names or addresses, separated by commas. */
  info: string;
}

export interface SocialLink {
  href: string;
  text: string | undefined;
}

/** Where a network shows the account of a name. */
export const accounts = {
  facebook: 'https://www.facebook.com/',
  instagram: 'https://www.instagram.com/',
  snapchat: 'https://www.snapchat.com/add/',
  twitter: 'https://twitter.com/',
  youtube: 'https://www.youtube.com/',
} as const;

/** The accounts that somebody names on one network: a link for each that leads out of this page. */
export function linksOf({ site, info }: SocialEntry, parser?: SocialMediaParser): SocialLink[] {
  const network = site.toLowerCase();
  const links = (info ?? '')
    .split(',')
    .map((piece) => piece.trim())
    .filter(Boolean)
    .map((piece) => ({
      href: leadingOut(parser ? parser.toUrl(piece) : accountOf(network, piece)),
      text: parser ? parser.toUsername(piece) : site,
    }));
  return uniqBy(links.filter(isLink), ({ href }) => href);
}

/** People give their bare name also where no parser knows the network. */
function accountOf(network: string, piece: string): string {
  const place = (accounts as Partial<Record<string, string>>)[network];
  return place && !piece.includes('/') ? place + piece : piece;
}

function leadingOut(typed: string): string | undefined {
  const address = wholeAddress(typed);
  return isWebAddress(address) ? address : undefined;
}

function isLink(link: Partial<SocialLink>): link is SocialLink {
  return !!link.href;
}

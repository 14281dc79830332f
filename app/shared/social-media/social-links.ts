import { uniqBy } from 'es-toolkit';
import { safeUrl, wholeAddress } from '@app/data/requests/addresses';

export interface SocialEntry {
  site: string;
  /** Names or addresses, separated by commas. */
  info: string;
}

export interface SocialLink {
  href: string;
  text: string;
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
export function linksOf({ site, info }: SocialEntry): SocialLink[] {
  const network = site.toLowerCase();
  const links = (info ?? '')
    .split(',')
    .map((piece) => piece.trim())
    .filter(Boolean)
    .map((piece) => ({
      href: addressOf(network, piece),
      text: network === 'twitter' ? twitterName(piece) : site,
    }));
  return uniqBy(links.filter(isLink), ({ href }) => href);
}

function addressOf(network: string, piece: string): string | undefined {
  const place = (accounts as Partial<Record<string, string>>)[network];
  const isName = !piece.includes('/');
  const address = place && isName ? place + piece : wholeAddress(piece);
  return /^[a-z][a-z0-9+-]*:/i.test(address) ? safeUrl(address) : undefined;
}

/** "@ann", however it was given. */
function twitterName(piece: string): string {
  const name = piece.split('twitter.com/').at(-1)!;
  return name && `@${name.replace(/^@/, '')}`;
}

function isLink(link: Partial<SocialLink>): link is SocialLink {
  return !!link.href;
}

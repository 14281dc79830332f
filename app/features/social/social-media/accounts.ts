import { accounts } from '@app/shared/social-media/social-links';
import type { SocialMediaModuleRecord } from './social-media.models';

/** In the order in which they are shown. */
const KEYS = [
  'facebook_username',
  'twitter_username',
  'snapchat_username',
  'youtube_username',
  'linkedin',
  'instagram_username',
] as const satisfies (keyof SocialMediaModuleRecord)[];

/** The field of an event's account on one network. */
export type AccountKey = (typeof KEYS)[number];
export type Network = AccountKey extends infer Key
  ? Key extends `${infer Name}_username`
    ? Name
    : Key
  : never;

export function filterMedia(): readonly AccountKey[] {
  return KEYS;
}

export function networkOf(key: AccountKey): Network {
  return key.split('_')[0] as Network;
}

/** Where a network shows the account of a name. */
export function accountUrl(network: Network, name: string): string {
  const places = { ...accounts, linkedin: 'https://www.linkedin.com/company/' };
  return places[network] + name;
}

/** The latest of an account, as the networks offer it for a frame. */
export function feedUrl(network: Network, name: string): string | undefined {
  if (network === 'youtube') {
    const query = new URLSearchParams({ listType: 'user_uploads', list: name });
    return `https://www.youtube.com/embed?${query}`;
  }
  if (network !== 'facebook') return undefined;
  const query = new URLSearchParams({
    href: accountUrl(network, name),
    tabs: 'timeline',
    adapt_container_width: 'true',
  });
  return `https://www.facebook.com/plugins/page.php?${query}`;
}

export function snapcodeUrl(name: string): string {
  const query = new URLSearchParams({ username: name, type: 'PNG' });
  return `https://app.snapchat.com/web/deeplink/snapcode?${query}`;
}

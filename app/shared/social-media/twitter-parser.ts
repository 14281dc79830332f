import { provide } from '@app/kit';
import type { SocialMediaParser } from './parsers';
import { accounts } from './social-links';

declare module '@app/kit' {
  interface Services {
    $txTwitterParser: SocialMediaParser;
  }
}

const MARKER = 'twitter.com/';

provide<SocialMediaParser>('$txTwitterParser', () => ({
  // No name holds a slash: an address stays as it is, also one of the network's newer places.
  toUrl: (text) => (text.includes('/') ? text : accounts.twitter + text),
  /** "@ann", however it was given. */
  toUsername(text) {
    const name = text.includes(MARKER) ? text.split(MARKER)[1] : text;
    return name ? `@${name.replace(/^@/, '')}` : undefined;
  },
}));

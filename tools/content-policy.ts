import { createHash } from 'node:crypto';
import { environment, type Config } from '@app/data/environment/config';

const POLICY = /<meta http-equiv="Content-Security-Policy"[^>]*>/;
const OWN = 'https://localhost';
/** The settings that bring a script of another service, and the hosts that it is fetched from, or fetches more from. */
const SERVICES: Partial<Record<keyof Config, string[]>> = {
  GaKey: ['https://www.googletagmanager.com', 'https://www.google-analytics.com'],
  GOOGLE_MAP_URL: ['https://maps.googleapis.com', 'https://maps.gstatic.com'],
  LINKEDIN_SDK_URL: ['https://www.linkedin.com', 'https://api.linkedin.com'],
  TWITTER_WIDGETS_URL: ['https://syndication.twitter.com', 'https://cdn.syndication.twimg.com'],
};

/**
 * Has the browser run no scripts but the page's own files, those of the services that the settings name, and the ones
 * that stand in the page now: it knows these by their hashes. Whoever changes them afterwards calls this again.
 */
export function withPolicy(page: string, settings: Partial<Config>): string {
  const scripts = [...page.matchAll(/<script>([^]*?)<\/script>/g)].map(([, text]) => text!);
  const hashes = scripts.map((text) => createHash('sha256').update(text).digest('base64'));
  const sources = [
    "'self'",
    ...hostsOf({ ...environment, ...settings }),
    ...hashes.map((hash) => `'sha256-${hash}'`),
  ];
  const policy = [
    `script-src ${sources.join(' ')}`,
    // The page has tables read by a thread of its own while its scripts load.
    "worker-src 'self' data:",
    "object-src 'none'",
    "base-uri 'self'",
  ];
  const tag = `<meta http-equiv="Content-Security-Policy" content="${policy.join('; ')}">`;
  return page.replace(POLICY, '').replace(/<head>(\s*<meta charset[^>]*>)?/, `$&${tag}`);
}

function hostsOf(settings: Config): string[] {
  const hosts = Object.entries(SERVICES).flatMap(([name, more]) => {
    const value = settings[name as keyof typeof SERVICES] as string;
    if (!value) return [];
    const { origin } = new URL(value, OWN);
    // A key names no host, nor does the address of a file beside the page.
    return origin === OWN ? more : [origin, ...more];
  });
  return [...new Set(hosts)];
}

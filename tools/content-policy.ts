import { createHash } from 'node:crypto';

const POLICY = /<meta http-equiv="Content-Security-Policy"[^>]*>/;

/**
 * Has the browser run no scripts but the page's own files, those of https hosts, and the ones that stand in the
 * page now: it knows these by their hashes. Whoever changes them afterwards calls this again.
 */
export function withPolicy(page: string): string {
  const scripts = [...page.matchAll(/<script>([^]*?)<\/script>/g)].map(([, text]) => text!);
  const hashes = scripts.map((text) => createHash('sha256').update(text).digest('base64'));
  const policy = [
    `script-src 'self' https: ${hashes.map((hash) => `'sha256-${hash}'`).join(' ')}`,
    // The page has tables read by a thread of its own while its scripts load.
    "worker-src 'self' data:",
    "object-src 'none'",
    "base-uri 'self'",
  ];
  const tag = `<meta http-equiv="Content-Security-Policy" content="${policy.join('; ')}">`;
  return page.replace(POLICY, '').replace(/<head>(\s*<meta charset[^>]*>)?/, `$&${tag}`);
}

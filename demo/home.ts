import type { IncomingHttpHeaders } from 'node:http';

/** How records name this server. */
export const HOME = 'http://localhost:9000/';
const ANY_NAME = /http:\/\/(localhost|127\.0\.0\.1):9000\//g;
/** Where an address starts that names a file of this server, but not the server. */
const OWN_FILE = /(?<=")\/(?=(img|files|media|store)\/)/g;

/**
 * Names this server as the reader does: one device calls it "localhost", another by its number. The
 * other name in records stands for foreign sites and has to stay another one. A page that comes from elsewhere, as
 * a phone build's, finds the server's files only by their whole addresses.
 */
export function atHome(text: string, { host = '', origin }: IncomingHttpHeaders): string {
  const other = host.replace(/^[^:]+/, host.startsWith('localhost') ? '127.0.0.1' : 'localhost');
  const named = text.replace(ANY_NAME, (address) => `http://${address === HOME ? host : other}/`);
  const isFromElsewhere = !!origin && origin !== `http://${host}`;
  return isFromElsewhere ? named.replace(OWN_FILE, `http://${host}/`) : named;
}

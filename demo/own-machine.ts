import type { IncomingHttpHeaders } from 'node:http';
import { hostname, networkInterfaces } from 'node:os';

/**
 * Whether a request names this machine, and comes from a page of it or from no page. Any site that a developer
 * visits may send requests here, also under a name of its own that it has pointed to this address.
 */
export function isOwn({ host, origin }: IncomingHttpHeaders): boolean {
  return isThisMachine(`http://${host}`) && (origin === undefined || isThisMachine(origin));
}

export function isThisMachine(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const name = new URL(address).hostname.replace(/^\[|\]$/g, '');
  const addresses = Object.values(networkInterfaces()).flatMap((each = []) =>
    each.map((card) => card.address),
  );
  const own = hostname().toLowerCase();
  return ['localhost', own, `${own}.local`].includes(name) || addresses.includes(name);
}

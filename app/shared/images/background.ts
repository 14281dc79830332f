import { withScheme } from '@app/data/requests/addresses';

/** An address as a style's background; quoted, so that nothing in it ends the style's value. */
export function backgroundOf(address?: string | null): string {
  return address ? `url(${JSON.stringify(withScheme(address))})` : 'none';
}

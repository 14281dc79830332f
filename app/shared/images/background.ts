/** An address as a style's background; quoted, so that nothing in it ends the style's value. */
export function backgroundOf(address?: string | null): string {
  return address ? `url(${JSON.stringify(address)})` : 'none';
}

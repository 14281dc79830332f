/** The address of a picture in the size that a screen needs: the server makes it. */
export function sizedImage(address: string, width: number, height: number): string {
  return address && `${address.replace(/[?#].*$/, '')}?d=${width}x${height}`;
}

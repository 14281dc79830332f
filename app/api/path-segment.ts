/** A value as one segment of an API path, which can never change which path is called. */
export function pathSegment(value: unknown): string {
  const text = String(value);
  // Dots stay as they are when encoded, and are read as steps within the path.
  if (text === '.' || text === '..') throw new Error(`"${text}" cannot be part of an API path.`);
  return encodeURIComponent(text);
}

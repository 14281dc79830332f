/**
 * The list in an answer, which comes plain or as {results: [..]}. Anything else is a failure, not an empty list: a
 * network that wants a sign-in of its own first answers in the server's place.
 */
export function listOf<T extends object>(data: unknown): T[] {
  const list = Array.isArray(data) ? data : (data as { results?: unknown } | null)?.results;
  if (!Array.isArray(list)) throw new Error('The answer is no list.');
  return list as T[];
}

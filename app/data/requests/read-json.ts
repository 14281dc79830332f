/** Reads a file or a public record past the request service: without login, language or error messages. */
export async function readJson<T>(address: string): Promise<T> {
  const answer = await fetch(address);
  if (answer.ok) return answer.json() as Promise<T>;
  throw new Error(`GET ${new URL(address, document.baseURI).pathname} ${answer.status}`);
}

export interface ReadFailure extends Error {
  /** Missing when no answer came, or none that can be read. */
  status?: number;
}

/** Reads a file or a public record past the request service: without login, language or error messages. */
export async function readJson<T>(address: string, options?: RequestInit): Promise<T> {
  const answer = await fetch(address, options);
  if (answer.ok) return answer.json() as Promise<T>;
  const { status } = answer;
  const text = `GET ${new URL(address, document.baseURI).pathname} ${status}`;
  throw Object.assign(new Error(text), { status });
}

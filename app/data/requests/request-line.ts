import type { IHttpResponse } from 'angular';

type Answer = Pick<IHttpResponse<unknown>, 'status' | 'config'>;

/** These paths name a secret. */
const SECRET = /(\/verify-email\/)[^/]+/;

/** What a log may tell of an answer: a query, header or body can hold a password or a token. */
export function requestLine({ status, config }: Answer): string {
  const path = new URL(config.url, document.baseURI).pathname.replace(SECRET, '$1...');
  return `${config.method} ${path} ${status}`;
}

/** What a log may tell of any failure. */
export function failureLine(failure: unknown): string {
  if (failure instanceof Error) return failure.message;
  const answer = failure as Partial<Answer> | undefined;
  return answer?.config ? requestLine(answer as Answer) : 'unknown reason';
}

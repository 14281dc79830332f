import type { IHttpResponse } from 'angular';

/** These paths name a secret. */
const SECRET = /(\/verify-email\/)[^/]+/;

/** What a log may tell of an answer: a query, header or body can hold a password or a token. */
export function requestLine(answer: Pick<IHttpResponse<unknown>, 'status' | 'config'>): string {
  const { method, url } = answer.config;
  const path = new URL(url, document.baseURI).pathname.replace(SECRET, '$1...');
  return `${method} ${path} ${answer.status}`;
}

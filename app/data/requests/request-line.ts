import type { IHttpResponse } from 'angular';

type Answer = Pick<IHttpResponse<unknown>, 'status' | 'config'>;

/** Paths that hold a secret. */
const SECRET = /(\/verify-email\/)[^/]+/;

/** What a log may tell of an answer: a query, header or body can hold a password or a token. */
export function requestLine({ status, config }: Answer): string {
  const path = new URL(config.url, document.baseURI).pathname.replace(SECRET, '$1...');
  return `${config.method} ${path} ${status}`;
}

/** What a log may tell of any failure. */
export function failureLine(failure: unknown): string {
  if (typeof failure === 'string') return failure;
  if (failure instanceof Error) return failure.message;
  return isAnswer(failure) ? requestLine(failure) : 'unknown reason';
}

/** A failure for the console or a crash reporter: whole, but of an answer only its line. */
export function loggable(failure: unknown): unknown {
  // The zone writes all that a promise was rejected with into an error of its own.
  const reason = (failure as { rejection?: unknown } | undefined)?.rejection ?? failure;
  return isAnswer(reason) ? requestLine(reason) : failure;
}

function isAnswer(failure: unknown): failure is Answer {
  return !!(failure as Partial<Answer> | undefined)?.config;
}

import { TarvixApiProvider, type TarvixApi } from '@app/data/requests/tarvix-api';

type Done = (status: number, body: string, headers: string, text: string, outcome: string) => void;

export function apiAt(address: string): TarvixApi {
  const api = new TarvixApiProvider();
  api.setApiUrl(address);
  return api.$get();
}

/** An answer that takes its time. */
export const later = (answer: unknown) =>
  new Promise((resolve) => setTimeout(() => resolve(answer), 5));

/**
 * The network of a test: `answers` holds the bodies by path, or promises of them for answers that take
 * their time; a number is the status of a refusal. What it does not hold, or a promise that fails, comes
 * back as a 500.
 */
export function network(answers: Record<string, unknown>, api = 'https://api.test/') {
  const sent: string[] = [];
  const bodies = new Map<string, unknown>();
  return {
    /** Method and path of each request, without "GET". */
    sent,
    /** The body of the last request that was sent to this path. */
    bodyOf: <T = Record<string, unknown>>(path: string) => bodies.get(path) as T,
    /** The fakes for `olderLayer()`: all above the network stays real. */
    fakes: {
      TarvixApi: apiAt(api),
      $httpBackend: (method: string, url: string, body: string | undefined, done: Done) => {
        const path = url.replace(api, '');
        sent.push(method === 'GET' ? path : `${method} ${path}`);
        if (body) bodies.set(path, JSON.parse(body));
        const found = Object.hasOwn(answers, path) ? answers[path] : Promise.reject();
        Promise.resolve(found).then(
          (body) =>
            typeof body === 'number'
              ? done(body, '{}', '', 'Refused', 'complete')
              : done(200, JSON.stringify(body), '', 'OK', 'complete'),
          () => done(500, '{}', '', 'Server error', 'complete'),
        );
      },
    },
  };
}

type Done = (status: number, body: string, headers: string, text: string, outcome: string) => void;

/**
 * The network of a test: `answers` holds the bodies by path, or promises of them for answers that take
 * their time. What it does not hold, or a promise that fails, comes back as a 500.
 */
export function network(answers: Record<string, unknown>, api = 'https://api.test/') {
  const sent: string[] = [];
  return {
    /** Method and path of each request, without "GET". */
    sent,
    /** The fakes for `olderLayer()`: all above the network stays real. */
    fakes: {
      TarvixApi: { getApiUrl: () => api },
      $httpBackend: (method: string, url: string, _body: string, done: Done) => {
        const path = url.replace(api, '');
        sent.push(method === 'GET' ? path : `${method} ${path}`);
        const found = Object.hasOwn(answers, path) ? answers[path] : Promise.reject();
        Promise.resolve(found).then(
          (body) => done(200, JSON.stringify(body), '', 'OK', 'complete'),
          () => done(500, '{}', '', 'Server error', 'complete'),
        );
      },
    },
  };
}

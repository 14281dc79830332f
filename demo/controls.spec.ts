/*
 * Drives a running demo over HTTP to check its controls under `/_dev/`: faults, the origin check,
 * the request log, announced changes and reset. One demo, started before the first test, serves
 * them all, so what a test changes would reach the next one if the hook after each test did not
 * undo it. `demo.call` takes a method and a path; a path without a leading slash ends up under
 * `/api/`, as the logged path in the log test shows.
 */
import { request } from 'node:http';
import { afterAll, afterEach, beforeAll, expect, it } from 'vitest';
import { demoClient } from './testing/client';

let demo: Awaited<ReturnType<typeof demoClient>>;
beforeAll(async () => {
  demo = await demoClient();
});
afterEach(async () => {
  // Faults need a call of their own: the reset route only calls `world.reset()`, while faults are
  // kept in `traffic`.
  await demo.call('DELETE /_dev/fault/');
  await demo.call('POST /_dev/reset/');
});
afterAll(() => demo.close());

const fault = (body: object) => demo.call('POST /_dev/fault/', body);

it('fails as often as asked, and then no more', async () => {
  const path = 'apps/demo/sessions/capacity/';
  // With `times: 2` the first two of the three calls get 503 and the third reaches the real route,
  // hence 200.
  await fault({ method: 'GET', path, status: 503, body: { detail: 'Busy' }, times: 2 });
  const answers = [];
  for (let run = 0; run < 3; run++) answers.push(await demo.call(`GET ${path}`));
  expect(answers.map(({ status }) => status)).toEqual([503, 503, 200]);
  expect(answers[0].body).toEqual({ detail: 'Busy' });
});

it('cuts connections, holds answers back and leaves out keys', async () => {
  await fault({ path: 'apps/demo/alerts/', drop: true });
  await expect(demo.call('GET apps/demo/alerts/')).rejects.toThrow();
  await fault({ path: 'apps/demo/check-email/', drop: true });
  await expect(demo.call('POST apps/demo/check-email/', { email: 'a' })).rejects.toThrow();

  await fault({ path: 'apps/demo/maps/', hang: true });
  // A hanging answer never settles by itself, so the request brings its own limit of 150 ms, and
  // the rejection must be that timeout.
  const waiting = fetch(`${demo.url}/api/apps/demo/maps/`, { signal: AbortSignal.timeout(150) });
  await expect(waiting).rejects.toThrow('timeout');

  await fault({ path: 'bootstrap/demo/authorized/', delay: 100, omit: ['people'] });
  const start = performance.now();
  const { body } = await demo.call('GET bootstrap/demo/authorized/');
  // The bound is 5 ms below the delay of 100, as timers and clocks need not agree to the
  // millisecond.
  expect(performance.now() - start).toBeGreaterThan(95);
  expect(body).not.toHaveProperty('people');
  expect(body).toHaveProperty('session');
});

it('takes the whole API away, but not the page', async () => {
  // Without `path` and `method` the fault matches API calls in general, yet the page's own asset
  // must still answer 200.
  await fault({ drop: true });
  await expect(demo.call('GET apps/demo/')).rejects.toThrow();
  expect((await demo.call('GET /assets/data/appConfig.json')).status).toBe(200);
});

it.each([
  ['no page', {}, 200],
  ['a page of this machine', { origin: 'http://localhost:4200' }, 200],
  ['another site', { origin: 'https://elsewhere.test' }, 404],
  ['a page without an address', { origin: 'null' }, 404],
  ['another name for this machine', { host: 'elsewhere.test' }, 404],
])('is steered, and heard, by %s: %j', async (_who, headers, status) => {
  // Resolves with a status for plain requests and WebSocket handshakes alike. An accepted upgrade
  // counts as 200 and a broken connection as 404, so one expected number per row fits both.
  const answer = (path: string, more = {}) =>
    new Promise<number | undefined>((resolve) => {
      const asked = request(demo.url + path, { headers: { ...headers, ...more } });
      asked.on('response', ({ statusCode }) => resolve(statusCode));
      asked.on('upgrade', (_answer, socket) => {
        socket.destroy();
        resolve(200);
      });
      asked.on('error', () => resolve(404));
      asked.end();
    });
  const socket = {
    connection: 'Upgrade',
    upgrade: 'websocket',
    'sec-websocket-version': '13',
    'sec-websocket-key': 'dGhlIHNhbXBsZSBub25jZQ==',
  };
  expect([await answer('/_dev/log/'), await answer('/', socket)]).toEqual([status, status]);
});

it('remembers what was asked', async () => {
  // The hook after each test leaves the log alone, so earlier calls are cleared here; the array
  // match below demands exactly one entry.
  await demo.call('DELETE /_dev/log/');
  await demo.call('POST apps/demo/check-email/?a=1', { email: 'ann@example.com' });
  const { body: log } = await demo.call('GET /_dev/log/');
  expect(log).toMatchObject([
    {
      method: 'POST',
      path: '/api/apps/demo/check-email/',
      query: 'a=1',
      headers: { 'content-type': 'application/json' },
      body: '{"email":"ann@example.com"}',
    },
  ]);
});

it('announces changes, and makes them true unless told otherwise', async () => {
  // Listening starts before the first announcement, so that none is missed.
  const news = await demo.listen();
  const announce = (name: string, data: object, store?: boolean) =>
    demo.call('POST /_dev/realtime/demo/', { name, data, store });
  const title = async () => (await demo.call('GET apps/demo/sessions/11/')).body.title;

  await announce('session.update', { id: 11, title: 'Moved' });
  expect(await title()).toBe('Moved');
  await announce('session.update', { id: 11, title: 'Rumour' }, false);
  expect(await title()).toBe('Moved');
  await announce('session.create', { id: 999, title: 'New' });
  await announce('session.delete', { id: 999 });
  expect((await demo.call('GET apps/demo/sessions/999/')).status).toBe(404);

  const [moved, rumour, created, deleted] = await news();
  // Only `id` and `title` were sent; `agenda` shows that a stored change publishes the whole
  // record, while the rumour carries just its own fields and `app`.
  expect(moved).toMatchObject({ name: 'session.update', data: { title: 'Moved', agenda: 20 } });
  expect(rumour.data).toEqual({ id: 11, title: 'Rumour', app: 'demo' });
  expect(created).toMatchObject({ name: 'session.create', data: { id: 999, title: 'New' } });
  expect(deleted).toEqual({ name: 'session.delete', data: { id: 999, app: 'demo' } });

  await demo.call('POST /_dev/reset/');
  expect(await title()).toBe('The fifteen-year street');
});

import { angular, configure, inject } from '@app/kit';
import { apiAt } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import '../storage/storage.service';
import { deviceStorage } from '../storage/device-storage';
import './auth-token.service';
import './auth-expiry.interceptor';
import './auth.interceptor';
import type { LoginRecord } from './login-record';

const API = 'https://api.test/v1/';
const NOW = Date.parse('2027-05-05T10:00:00Z');

function login(values: Partial<LoginRecord> = {}): LoginRecord {
  const iat = NOW / 1000;
  const user = { id: 1, username: 'ann', valid_email: true };
  return { token: 'old', refresh_token: 'r1', iat, exp: iat + 3600, user, ...values };
}

interface Sent {
  path: string;
  headers: Record<string, string>;
  body: string;
  answer(status: number, data?: unknown): Promise<void>;
}

/** The real request service with all interceptors, over a network that the test answers. */
function page() {
  const sent: Sent[] = [];
  const failures: string[] = [];
  const network = (
    _method: string,
    url: string,
    body: string,
    done: (status: number, data: string) => void,
    headers: Record<string, string>,
  ) => {
    sent.push({
      path: url.replace(API, ''),
      headers,
      body,
      async answer(status, data = {}) {
        done(status, JSON.stringify(data));
        await settle();
      },
    });
  };
  const setup = configure(angular.module('setup', []), () => {
    inject('$txAuthInterceptorProvider').setup();
    inject('$txAuthInterceptorProvider').onFailure(() => () => failures.push('login opens'));
  });
  const layer = olderLayer({
    modules: [setup.name],
    fakes: { TarvixApi: apiAt(API), $httpBackend: network },
  });
  const settle = async () => {
    layer.check();
    await Promise.resolve();
  };
  const outcomes: string[] = [];
  const get = async (url: string, config: angular.IRequestShortcutConfig = {}) => {
    const name = url.replace(API, '');
    layer
      .get('$http')
      .get(url, config)
      .then(
        ({ status }) => outcomes.push(`${name} ${status}`),
        ({ status }) => outcomes.push(`${name} failed ${status}`),
      );
    await settle();
  };
  const token = layer.get('$txAuthToken');
  const expiry = layer.get('$txAuthExpiryInterceptor');
  expiry.setRequestUrl('apps/demo/refresh-token/');
  const renewed = {
    token: 'new',
    refresh_token: 'r2',
    iat: NOW / 1000 + 100,
    exp: NOW / 1000 + 3700,
  };
  return { sent, failures, outcomes, get, token, expiry, renewed, settle };
}

describe('the request interceptors', () => {
  beforeEach(() => {
    vi.useFakeTimers({ now: NOW, toFake: ['Date'] });
    vi.spyOn(console, 'info').mockImplementation(() => undefined);
    deviceStorage.clear('tx-token');
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it('send the login to the API only, and the CSRF cookie everywhere', async () => {
    document.cookie = 'csrftoken=c%3D1';
    const { sent, get, token } = page();
    token.setData(login());
    await get(`${API}apps/demo/`);
    await get(`${API}apps/demo/`, { noAuth: true });
    await get(`https://other.test/?u=${API}`);
    await get(`${API}../v1-other/`);
    expect(sent.map(({ headers }) => headers['Authorization'])).toEqual([
      'Token old',
      undefined,
      undefined,
      undefined,
    ]);
    expect(sent.map(({ headers }) => headers['x-csrftoken'])).toEqual(Array(4).fill('c=1'));
    document.cookie = 'csrftoken=; max-age=0';
  });

  it('let requests wait for one refresh while the login is expired', async () => {
    const { sent, get, token, renewed, outcomes } = page();
    token.setData(login({ exp: NOW / 1000 + 30 }));
    await get('https://other.test/');
    await get(`${API}a/`);
    await get(`${API}b/`);
    expect(sent.map(({ path }) => path)).toEqual([
      'https://other.test/',
      'apps/demo/refresh-token/',
    ]);
    expect(JSON.parse(sent[1]!.body)).toEqual({ refresh_token: 'r1' });

    await sent[1]!.answer(200, { ...renewed, user: { id: 99 } });
    expect(sent.slice(2).map(({ path, headers }) => [path, headers['Authorization']])).toEqual([
      ['a/', 'Token new'],
      ['b/', 'Token new'],
    ]);
    expect(token.getUser()).toEqual(login().user);
    expect(token.getExpiry()).toBe(NOW / 1000 + 3600);
    expect(outcomes).toEqual([]);
  });

  it('wait once for a refresh that hangs, not each anew', async () => {
    vi.useFakeTimers({ now: NOW, toFake: ['Date', 'setTimeout'] });
    const { sent, get, token, settle } = page();
    token.setData(login({ exp: 0 }));
    await get(`${API}a/`);
    vi.advanceTimersByTime(3000);
    await settle();
    await get(`${API}b/`);
    expect(sent.map(({ path }) => path)).toEqual(['apps/demo/refresh-token/', 'a/', 'b/']);
  });

  it('do not wait before an event has named its refresh path', async () => {
    const { sent, get, token, expiry } = page();
    expiry.setRequestUrl('');
    token.setData(login({ exp: 0 }));
    await get(`${API}a/`);
    await sent[0]!.answer(401);
    expect(sent).toHaveLength(1);
  });

  it('renew a refused login and send again, once', async () => {
    const { sent, get, token, renewed, outcomes } = page();
    for (const [answers, outcome] of [
      [[401, 200, 200], 'a/ 200'],
      [[401, 200, 401], 'a/ failed 401'],
      [[401, 200, 422], 'a/ failed 401'],
      [[401, 503], 'a/ failed 401'],
      [[403], 'a/ failed 403'],
    ] as const) {
      token.setData(login());
      sent.length = outcomes.length = 0;
      await get(`${API}a/`);
      for (const [index, status] of answers.entries()) await sent[index]!.answer(status, renewed);
      expect([outcomes, sent.length]).toEqual([[outcome], answers.length]);
      expect(token.isAuthenticated()).toBe(true);
    }
    const logged = JSON.stringify(vi.mocked(console.info).mock.calls);
    expect(logged).toContain('Retrying after 401');
    expect(logged).not.toMatch(/Token|old|new/);
  });

  it('sign out and open the login once when the refresh is refused', async () => {
    const { sent, get, token, failures, outcomes } = page();
    token.setData(login({ exp: 0 }));
    await get(`${API}a/`);
    await get(`${API}b/`);
    await sent[0]!.answer(403);
    expect(token.isAuthenticated()).toBe(false);
    expect(failures).toEqual(['login opens']);
    expect(outcomes).toEqual(['a/ failed 403', 'b/ failed 403']);
    expect(sent).toHaveLength(1);
  });

  it.each([
    ['somebody else', login({ token: 'ben', user: { id: 2, username: 'ben', valid_email: true } })],
    ['nobody', undefined],
  ])('drop a refresh answer when %s is signed in by then', async (_who, current) => {
    for (const status of [200, 401]) {
      const { sent, get, token, renewed, failures, outcomes } = page();
      token.setData(login({ exp: 0 }));
      await get(`${API}a/`);
      token.clear();
      if (current) token.setData(current);
      await sent[0]!.answer(status, renewed);
      expect(token.getToken()).toBe(current?.token);
      expect([failures, sent.length, outcomes.length]).toEqual([[], 1, 1]);
    }
  });

  it('go on with the login that another window has renewed', async () => {
    const { sent, get, token, renewed } = page();
    token.setData(login({ exp: 0 }));
    await get(`${API}a/`);
    localStorage.setItem('tx-token', JSON.stringify(login({ token: 'other window' })));
    await sent[0]!.answer(200, renewed);
    expect(sent[1]!.headers['Authorization']).toBe('Token other window');
  });
});

import 'fake-indexeddb/auto';
import { AUTH_TOKEN, languageKey } from '@app/data/environment/constants';
import { deviceStorage } from '@app/data/storage/device-storage';
import { askEarly } from './ask-early';

const settings = '/assets/data/appConfig.json';
const general = '/api/bootstrap/demo/general/';
const authorized = '/api/bootstrap/demo/authorized/';

const signIn = (id: number, lasts = 3600) =>
  deviceStorage.put(AUTH_TOKEN, { token: `t${id}`, exp: Date.now() / 1000 + lasts, user: { id } });

/** Opens the page at an address, and gives what it asks for before its scripts are there. */
async function open(address: string) {
  const asked: string[] = [];
  vi.stubGlobal('fetch', (url: string, { headers }: RequestInit = {}) => {
    asked.push(url);
    return Promise.resolve(Response.json(headers ?? {}));
  });
  history.replaceState(null, '', address);
  askEarly();
  await new Promise((resolve) => setTimeout(resolve, 20));
  return asked;
}

describe('what the page asks for before its scripts are there', () => {
  beforeEach(() => localStorage.clear());
  afterAll(() => {
    vi.unstubAllGlobals();
    history.replaceState(null, '', '/');
    globalThis.EARLY = undefined;
  });

  it.each([
    ['/', []],
    ['/failed-to-load/demo', []],
    ['/demo?sso_token=t', []],
    ['/demo', [general, authorized]],
    ['/demo/modules/12', [general, authorized]],
    ['/demo/modules/12/other', [general, authorized]],
    ['/demo/modules/12/agenda/list', [general, '/api/apps/demo/modules/12/agenda/', authorized]],
    [
      '/demo/modules/35/gamification',
      [general, '/api/apps/demo/modules/35/challenge/', authorized],
    ],
    [
      '/demo/modules/38/live-stream',
      [general, '/api/apps/demo/modules/38/livestream/', authorized],
    ],
  ])('at %s', async (address, expected) => {
    const asked = await open(address);
    await vi.waitFor(() => expect(asked).toEqual([settings, ...expected]));
  });

  it('waits for a login that must be renewed first', async () => {
    signIn(1, 10);
    expect(await open('/demo')).toEqual([settings]);
  });

  it('waits for no settings where those of the last start name the server', async () => {
    deviceStorage.put('tx-settings', { API_URL: '/last/' });
    const asked = await open('/demo');
    expect(asked.slice(0, 2)).toEqual([settings, '/last/bootstrap/demo/general/']);
  });

  it('is given once, and only to the reader for whom it was asked', async () => {
    signIn(1);
    await open('/demo');
    const take = (url: string) => globalThis.EARLY!.take(url);
    expect(await take(general)).toEqual({ 'Accept-Language': 'en-gb', Authorization: 'Token t1' });
    expect(take(general)).toBeUndefined();
    signIn(2);
    expect(take(authorized)).toBeUndefined();

    signIn(1);
    await open('/demo');
    deviceStorage.put(languageKey('demo'), 'ar');
    expect(take(general)).toBeUndefined();
  });
});

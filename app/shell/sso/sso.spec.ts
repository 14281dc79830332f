import { firstValueFrom } from 'rxjs';
import { inject } from '@app/kit';
import '@app/data/identity';
import { network } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import { keepPlace, placeAfterSignOn } from './sign-on-place';
import { SsoResolver } from './sso.resolver';
import { SsoService } from './sso.service';

const EXCHANGE = 'auth/exchange-token/';
const login = { token: 't', refresh_token: 'r', iat: 1, exp: 2, user: { id: 1 } };

function page(answer: unknown) {
  const net = network({ [EXCHANGE]: answer });
  const layer = olderLayer({ fakes: { ...net.fakes, $urlService: { listen: vi.fn() } as never } });
  layer.get('$txAuthToken').clear();
  return { ...net, ...layer };
}

describe("an identity provider's window in a phone build", () => {
  afterEach(() => vi.unstubAllGlobals());

  it.each([
    ['signs in with what its last page hands over', '/sso-complete?token=a%2Bb', { token: 'a+b' }],
    ['signs nobody in when it is closed before', '/login?token=x', undefined],
  ])('%s', async (_name, lastPage, exchanged) => {
    const listeners: Record<string, (event: object) => void> = {};
    const close = () => listeners['exit']!({});
    const open = vi.fn(() => ({
      addEventListener: (name: string, listener: () => void) => (listeners[name] = listener),
      close,
    }));
    vi.stubGlobal('cordova', { InAppBrowser: { open } });
    const { bodyOf, get, run } = page(login);

    const closed = firstValueFrom(run(() => inject(SsoService)).open('https://id.test/'));
    listeners['loadstop']!({ url: `https://id.test${lastPage}` });
    close();
    await closed;
    expect(open.mock.calls).toEqual([
      ['https://id.test/', '_blank', 'location=no,closebuttoncaption=Cancel'],
    ]);
    expect(bodyOf(EXCHANGE)).toEqual(exchanged);
    expect(get('$txAuthToken').getData()).toEqual(exchanged && login);
  });
});

it.each([
  ['/members?sso_token=t', '/members/session/3?sso_token=t'],
  ['/members/?sso_token=t', '/members/session/3?sso_token=t'],
  ['/members', '/members'],
  ['/member?sso_token=t', '/member?sso_token=t'],
])('back from an identity provider’s page, %s starts at %s, once', (path, place) => {
  const here = location.href;
  history.replaceState(null, '', '/members/login?redirect=%2Fmembers%2Fsession%2F3');
  keepPlace();
  history.replaceState(null, '', here);
  const starts = [1, 2].map(() => placeAfterSignOn(location.origin + path));
  expect(starts).toEqual([place, path].map((expected) => location.origin + expected));
});

describe("a sign-on token in the event's address", () => {
  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(console, 'log').mockImplementation(() => undefined);
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  });

  it.each([
    ['is exchanged for a login', login, [1, 1, 1], login],
    ['is tried three times, half a second apart', 403, [1, 2, 3], undefined],
  ])('%s, and then gone', async (_name, answer, requests, stored) => {
    const { check, get, run, sent } = page(answer);
    get('$txAuthToken').setData({ ...login, token: 'of somebody else' } as never);
    get('$location').search('sso_token', 'one');
    check();
    const done = run(() => inject(SsoResolver)).resolve();
    for (const count of requests) {
      await vi.advanceTimersByTimeAsync(490);
      expect(sent).toHaveLength(count);
      await vi.advanceTimersByTimeAsync(20);
    }
    await done;
    expect(get('$txAuthToken').getData()).toEqual(stored);
    expect(get('$location').search()).toEqual({});
  });

  it('takes nobody’s login away on a phone, where anybody’s link may have brought it', async () => {
    vi.stubGlobal('cordova', {});
    const { check, get, run, sent } = page(403);
    get('$txAuthToken').setData(login as never);
    get('$location').search('sso_token', 'one');
    check();
    await run(() => inject(SsoResolver)).resolve();
    expect([sent, get('$txAuthToken').getData()]).toEqual([[], login]);
    expect(get('$location').search()).toEqual({});
    vi.unstubAllGlobals();
  });
});

import { of } from 'rxjs';
import { app as appRecord } from '@demo/records';
import { eventLayer } from '@app/testing/event-layer';
import '@app/data/identity';
import { SsoService } from '@app/shell/sso/sso.service';
import './login.component';

const PROVIDERS = 'apps/conf/identity-providers/';
const provider = { label: 'Acme ID', login_url: '/sso/', logo_image: null, image: null };

/** The login screen of an event whose server answers as given; what it leads to is noted in `seen`. */
function loginScreen(
  app: object,
  profile: () => Promise<unknown>,
  deeplinkParams: object | null = null,
  acceptsTerms = true,
  answers: Record<string, unknown> = { [PROVIDERS]: [] },
) {
  const seen: string[] = [];
  const note = (text: string) => () => void seen.push(text);
  localStorage.clear();
  const page = eventLayer({
    answers,
    params: { appUrl: 'conf' },
    fakes: {
      $log: { error: () => undefined } as never,
      $txAuthToken: undefined,
      $state: { params: { appUrl: 'conf' } as never },
      $txBootstrapper: { full: () => Promise.resolve() } as never,
      $txDialog: { ok: note('dialog') } as never,
      $txFailures: { tell: note('told') },
      People: { getProfile: () => ({ $promise: profile() }) },
      deeplinksService: { deeplinkParams, goToDeeplink: note('deep link') } as never,
      i18nService: { getLanguage: () => undefined, setLanguage: () => undefined } as never,
      portalService: { getPortalCookie: () => false } as never,
      tosUserService: { checkAndShowDialog: () => Promise.resolve(acceptsTerms) } as never,
    },
    frame: { getApp: () => app, getTheme: () => ({}) },
  });
  const checks = setInterval(() => page.check());
  onTestFinished(() => clearInterval(checks));
  const login = '<tx-app><tx-login on-complete="done"></tx-login></tx-app>';
  const { host, scope } = page.render(login, { done: note('complete') });
  const answer = async (name: string, value: string) => {
    const input = await vi.waitFor(() => {
      const found = host.querySelector<HTMLInputElement>(`[name=${name}]`);
      if (!found) throw new Error(`No field ${name}`);
      return found;
    });
    input.value = value;
    input.dispatchEvent(new Event('input'));
    input.form!.dispatchEvent(new Event('submit'));
  };
  const token = page.get('$txAuthToken');
  /** By the identity provider. */
  const signOn = async () => {
    vi.spyOn(SsoService.prototype, 'open').mockImplementation(() => {
      token.setData({ token: 't', user: { id: 1 } } as never);
      return of(undefined);
    });
    const button = () => host.querySelector<HTMLElement>('.providers button');
    await vi.waitFor(() => expect(button()).not.toBeNull());
    button()!.click();
  };
  const leave = () => {
    scope.$destroy();
    return page.get('deeplinksService').deeplinkParams;
  };
  return { host, seen, answer, leave, signOn, token };
}

const privateEvent = {
  ...appRecord({ url_name: 'conf', privacy: 'private', toggle_passcode: false }),
  checkEmailAccess: () => Promise.resolve({ can_login: true, valid_email: true }),
  login: () => Promise.resolve({ token: 't', iat: 0, exp: 3600, user: { id: 1 } }),
};

describe('the login screen', () => {
  it('says that other ways to sign in were lost, and asks again for them', async () => {
    const answers: Record<string, unknown> = {};
    const { host } = loginScreen(privateEvent, () => Promise.reject(), null, true, answers);
    const retry = () => host.querySelector<HTMLElement>('tx-module-failed button');
    await vi.waitFor(() => expect(retry()).not.toBeNull());
    answers[PROVIDERS] = [provider];
    retry()!.click();
    await vi.waitFor(() => {
      const shown = host.querySelector('.providers button')?.textContent;
      expect([shown, retry()]).toEqual([expect.stringContaining('Acme ID'), null]);
    });
  });

  it.each([
    { link: null, leadsTo: ['complete'] },
    { link: { deeplinkPath: '/open-session', appUrl: 'conf' }, leadsTo: ['deep link'] },
    // Another program shows it: this one needs a screen, too.
    {
      link: { deeplinkPath: '/open-document', appUrl: 'conf' },
      leadsTo: ['deep link', 'complete'],
    },
    { link: { deeplinkPath: '/open-session', appUrl: 'left' }, leadsTo: ['complete'] },
  ])('leads on to $leadsTo', async ({ link, leadsTo }) => {
    const { answer, seen, token } = loginScreen(
      privateEvent,
      () => Promise.resolve({ id: 5 }),
      link,
    );
    await answer('email', 'ann@example.com');
    await answer('password', 'secret');
    await vi.waitFor(() => expect(seen).toEqual(leadsTo));
    expect(token.getPerson()).toEqual({ id: 5 });
  });

  it.each([
    ['leads on', true, ['deep link']],
    ['signs out again whoever declines the terms', false, []],
  ])('after a sign-on by an identity provider %s', async (_name, acceptsTerms, leadsTo) => {
    const answers = { [PROVIDERS]: [provider] };
    const link = { appUrl: 'conf' };
    const page = loginScreen(privateEvent, () => Promise.resolve(), link, acceptsTerms, answers);
    const { seen, signOn, token } = page;
    await signOn();
    await vi.waitFor(() =>
      expect([seen, token.isAuthenticated()]).toEqual([leadsTo, acceptsTerms]),
    );
  });

  it.each(['a password', 'an identity provider'])(
    'follows a link after %s and the passcode',
    async (way) => {
      const checkPasscode = () => Promise.resolve(true);
      const event = { ...privateEvent, toggle_passcode: true, checkPasscode };
      const answers = { [PROVIDERS]: [provider] };
      const profile = () => Promise.resolve({ id: 5 });
      const page = loginScreen(event, profile, { appUrl: 'conf' }, true, answers);
      const { answer, seen, signOn } = page;
      if (way === 'a password') {
        await answer('email', 'ann@example.com');
        await answer('password', 'secret');
      } else await signOn();
      await answer('passcode', '1234');
      await vi.waitFor(() => expect(seen).toEqual(['deep link']));
    },
  );

  it.each([
    ['forgets the link that its reader has given up', 'conf', null],
    ['leaves the link to another event alone', 'next', { appUrl: 'next' }],
  ])('%s', (_name, appUrl, left) => {
    const { leave } = loginScreen(privateEvent, () => Promise.resolve(), { appUrl });
    expect(leave()).toEqual(left);
  });

  it.each([
    ['without a profile', () => Promise.reject({ status: 500 }), true, ['told']],
    ['by whoever declines the terms', () => Promise.resolve({ id: 5 }), false, []],
  ])('never stays half signed in: %s', async (_name, profile, acceptsTerms, says) => {
    const { answer, host, seen, token } = loginScreen(privateEvent, profile, null, acceptsTerms);
    await answer('email', 'ann@example.com');
    await answer('password', 'secret');
    await vi.waitFor(() => expect(host.querySelector('[name=password]')).toBeNull());
    expect([token.isAuthenticated(), seen]).toEqual([false, says]);
    expect(host.querySelector<HTMLInputElement>('[name=email]')!.value).toBe('ann@example.com');
  });

  it.each([
    ['a refusal', { verified: false }, ['dialog']],
    ['another refusal', { detail: 'Incorrect passcode' }, ['dialog']],
    ['no connection', { status: -1 }, ['told']],
    ['nothing', undefined, ['told']],
  ])('says that a passcode is wrong after %s: %s', async (_name, failure, says) => {
    const checkPasscode = vi.fn(() => Promise.reject(failure));
    const rules = { url_name: 'conf', privacy: 'public', toggle_passcode: true } as const;
    const { answer, host, seen } = loginScreen({ ...appRecord(rules), checkPasscode }, () =>
      Promise.resolve(),
    );
    await answer('passcode', '1234');
    await vi.waitFor(() => expect(host.querySelector('.busy')).toBeNull());
    expect(checkPasscode).toHaveBeenCalled();
    expect(seen).toEqual(says);
  });
});

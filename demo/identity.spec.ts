/*
 * Checks how people get into the demo's events: by password, registration, mailed links, a
 * provider's sign-on or a passcode. All tests talk to one server through the shared client, and
 * the server is set back before each of them. Addresses under /_dev/ stand beside the real ones
 * and let a test read the mails or change the state of somebody's tokens.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { demoClient } from './testing/client';

let demo: Awaited<ReturnType<typeof demoClient>>;
beforeAll(async () => {
  demo = await demoClient();
});
// The tests change passwords, add accounts and use up tokens. Without the reset, ben's new
// password would make a later login with the usual one fail.
beforeEach(() => demo.call('POST /_dev/reset/'));
afterAll(() => demo.close());

const login = (email: string, password = 'demo1234') => ({ email, password });
/**
 * Takes the newest mail, so it has to be called right after the request that sends one. With no
 * mail at all it throws.
 */
const lastMail = async () => (await demo.call('GET /_dev/mails/')).body.at(-1).link as string;

// The columns are can_login, can_register and valid_email. Eve has an account but an unconfirmed
// address, so she may do neither; capitals in an address make no difference.
it.each([
  ['ann@example.com', true, false, true],
  ['Ann@Example.com', true, false, true],
  ['eve@example.com', true, false, false],
  ['new@example.com', false, true, true],
  ['ann@elsewhere.test', false, false, false],
])('tells what %s may do', async (email, can_login, can_register, valid_email) => {
  const { body } = await demo.call('POST apps/demo/check-email/', { email });
  expect(body).toEqual({ can_login, can_register, valid_email });
});

it.each([
  ['a wrong password', 400, login('ann@example.com', 'wrong')],
  ['an address that is not confirmed', 400, login('eve@example.com')],
  ['no password', 400, { email: 'ann@example.com' }],
  ['the right password', 200, login('ANN@example.com')],
])('answers a login with %s by %i', async (_what, status, body) => {
  expect((await demo.call('POST apps/demo/login/', body)).status).toBe(status);
});

it('lets visitors into public events only', async () => {
  const token = await demo.signIn('ann');
  // Asks three times, in this order: without a token, with ann's and with one that nobody was
  // given.
  const statuses = async (request: string) => [
    (await demo.call(request)).status,
    (await demo.call(request, undefined, token)).status,
    (await demo.call(request, undefined, 'unknown')).status,
  ];
  // An unknown token is refused even where a visitor without any gets in: it does not count as no
  // token.
  expect(await statuses('GET apps/demo/sessions/')).toEqual([200, 200, 401]);
  expect(await statuses('GET apps/demo/edit-profile/')).toEqual([401, 200, 401]);
  expect(await statuses('GET apps/members/sessions/')).toEqual([401, 200, 401]);
  expect(await statuses('GET bootstrap/members/authorized/')).toEqual([401, 200, 401]);
  expect(await statuses('GET bootstrap/members/general/')).toEqual([200, 200, 200]);
  expect(await statuses('GET apps/members/')).toEqual([200, 200, 200]);
  // An event that does not exist is reported as such whatever the token, not as a missing login.
  expect(await statuses('GET apps/nowhere/')).toEqual([404, 404, 404]);
});

it('renews a login until it is refused', async () => {
  const { body } = await demo.call('POST apps/demo/login/', login('ben@example.com'));
  const { token, refresh_token, iat, exp } = body;
  expect(exp - iat).toBe(3600);
  const profile = (by: string) => demo.call('GET apps/demo/edit-profile/', undefined, by);
  // The page sends the worn-out token with this one too.
  const refresh = () => demo.call('POST apps/demo/refresh-token/', { refresh_token }, token);

  // An expired token no longer opens the profile but can still be renewed; in the state "refused"
  // even the renewal fails.
  await demo.call('POST /_dev/token/', { user: 'ben', state: 'expired' });
  expect((await profile(token)).status).toBe(401);
  const renewed = (await refresh()).body;
  expect((await profile(renewed.token)).status).toBe(200);

  await demo.call('POST /_dev/token/', { user: 'ben', state: 'refused' });
  expect((await refresh()).status).toBe(401);
  // Back in the state "valid", the renewed token works again without another login.
  await demo.call('POST /_dev/token/', { user: 'ben', state: 'valid' });
  expect((await profile(renewed.token)).status).toBe(200);
});

it('registers somebody who confirms the address later', async () => {
  // Registered with a capital letter, and the same object serves for both logins and for the mail.
  const account = login('New@example.com');
  const names = { first_name: 'Nell', last_name: 'Ward' };
  const register = () =>
    demo.call('POST apps/members/users/basic-registration/', { ...account, ...names });
  expect((await register()).status).toBe(200);
  expect(await register()).toMatchObject({ status: 422, body: { email: ['taken'] } });

  // Signing in works before the address is confirmed; valid_email tells the page that this is
  // still to be done.
  const first = (await demo.call('POST apps/members/login/', account)).body;
  expect(first.user.valid_email).toBe(false);
  const { body: me } = await demo.call('GET apps/members/edit-profile/', undefined, first.token);
  expect(me).toMatchObject({ ...names, user: first.user.username, job_title: '' });

  await demo.call('POST apps/members/send-email-verification/', { email: account.email });
  // The token is the last part of the link's path, so this relies on a link that does not end with
  // a slash.
  const token = (await lastMail()).split('/').at(-1);
  expect((await demo.call(`GET users/verify-email/${token}/`)).status).toBe(200);
  // The link is used up by the first call.
  expect((await demo.call(`GET users/verify-email/${token}/`)).status).toBe(400);
  expect((await demo.call('POST apps/members/login/', account)).body.user.valid_email).toBe(true);
});

it('sets a new password by a mailed link', async () => {
  await demo.call('POST users/forgot-password/', { email: 'ben@example.com', app: 'demo' });
  const link = new URL(await lastMail());
  expect(link.pathname).toBe('/demo/reset/');
  // Hands on whatever the link carries in its query, so the test does not depend on the names of
  // those values.
  const change = { ...Object.fromEntries(link.searchParams), new_password: 'other' };
  expect((await demo.call('POST users/update-password/', change)).status).toBe(200);
  // The same link can't change the password twice. The login below shows that the first change
  // took hold.
  expect((await demo.call('POST users/update-password/', change)).status).toBe(400);
  const { status } = await demo.call('POST apps/demo/login/', login('ben@example.com', 'other'));
  expect(status).toBe(200);
});

describe('sign-on by the identity provider', () => {
  it('gives tokens that work once', async () => {
    const [provider] = (await demo.call('GET apps/members/identity-providers/')).body;
    const page = await (await fetch(provider.login_url)).text();
    // The provider's page is plain HTML; its tokens are read from the links by the text after
    // "token=".
    const tokens = [...page.matchAll(/token=([\w-]+)/g)].map(([, token]) => token);
    expect(tokens).toHaveLength(2);
    // One token after the other, each exchanged twice: the first time it signs ann in, the second
    // time it is refused.
    for (const token of tokens) {
      const { body } = await demo.call('POST auth/exchange-token/', { token });
      expect(body.user.username).toBe('ann');
      expect((await demo.call('POST auth/exchange-token/', { token })).status).toBe(400);
    }
  });
});

it.each([
  ['1234', 200, { verified: true, passcode: '1234' }],
  ['0000', 200, { verified: false }],
  ['4321', 422, { verified: false }],
])('checks the passcode %s', async (passcode, status, body) => {
  // A wrong passcode can be answered with 200 or with 422, so verified is what tells whether it
  // was right.
  const answer = await demo.call('POST apps/workshop/verify-passcode/', { passcode });
  expect(answer).toMatchObject({ status, body });
});

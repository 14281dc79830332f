import type { Page } from '@playwright/test';
import { expect, readCopies, signIn, test } from './fixtures';

const PASSWORD = 'demo1234';

async function answer(page: Page, fields: Record<string, string>, button: string): Promise<void> {
  for (const [label, value] of Object.entries(fields)) {
    // What is wrong with a field stands behind its name.
    await page.getByLabel(new RegExp(`^\\s*${label}`)).fill(value);
  }
  await page.getByRole('button', { name: button, exact: true }).click();
}

const askFor = (page: Page, email: string) => answer(page, { 'Email Address': email }, 'Confirm');
const dialog = (page: Page) => page.getByRole('dialog');
const isSignedIn = (page: Page) => page.evaluate(() => !!localStorage.getItem('tx-token'));

test('a private event opens with the right password and leaves no secret behind', async ({
  page,
  controls,
}) => {
  const seen: string[] = [];
  page.on('console', (message) => seen.push(message.text()));
  page.on('framenavigated', (frame) => seen.push(frame.url()));

  await page.goto('/members');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Required')).toBeVisible();
  await askFor(page, 'ann@example.com');
  await expect(page.getByLabel('Password')).toBeFocused();
  await answer(page, { Password: 'wrong one' }, 'Login');
  await expect(dialog(page)).toContainText('wrong');
  await dialog(page).getByRole('button').click();
  await expect(page.getByLabel('Email Address')).toHaveValue('ann@example.com');

  await page.getByRole('button', { name: 'Confirm' }).click();
  const starts = async () =>
    (await controls.requests()).filter(({ path }) => path.includes('/members/general')).length;
  const before = await starts();
  await answer(page, { Password: PASSWORD }, 'Login');
  await expect(page).toHaveURL(/members\/modules\/\d+/);
  expect((await starts()) - before, 'starts of the event').toBe(1);
  const { token, refresh_token } = await page.evaluate(() =>
    JSON.parse(localStorage.getItem('tx-token')!),
  );
  for (const secret of [PASSWORD, 'wrong one', token, refresh_token]) {
    expect(seen.join('\n')).not.toContain(secret);
  }
});

test('whoever declines the terms is not let in, and may think again', async ({
  page,
  controls: _,
}) => {
  await page.goto('/members');
  await askFor(page, 'tom@example.com');
  await answer(page, { Password: PASSWORD }, 'Login');
  await expect(dialog(page)).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('button', { name: 'Login' })).toBeEnabled();
  expect(await isSignedIn(page)).toBe(false);
  expect(await page.locator('.tx-toast').count(), 'nothing has failed').toBe(0);
  await page.reload();
  for (const choice of ['Decline', 'Accept']) {
    await askFor(page, 'tom@example.com');
    await answer(page, { Password: PASSWORD }, 'Login');
    await dialog(page).getByRole('button', { name: 'Privacy Policy' }).click();
    await dialog(page).getByRole('button', { name: 'Return' }).click();
    await dialog(page).getByRole('button', { name: choice }).click();
    if (choice === 'Accept') break;
    await expect(page.getByRole('heading', { name: 'Log In' })).toBeVisible();
    expect(await isSignedIn(page)).toBe(false);
  }
  await expect(page).toHaveURL(/members\/modules\/\d+/);
});

test('whoever has a login of another event is asked for the terms of this one', async ({
  page,
  demo,
}) => {
  await page.goto('/demo');
  await signIn(page, demo, 'tom');
  await page.goto('/members');
  await dialog(page).getByRole('button', { name: 'Decline' }).click();
  await expect(page.getByLabel('Email Address')).toBeVisible();
  expect(await isSignedIn(page)).toBe(false);
});

test('a newcomer registers, verifies the address and signs in', async ({ page, controls }) => {
  test.slow();
  await page.goto('/members');
  await askFor(page, 'Zoe@example.com');
  const person = { Password: 'zoe12345', 'First Name': 'Zoe', 'Last Name': 'Moss' };
  await answer(page, { ...person, 'Confirm Password': 'zoe' }, 'Register');
  await expect(page.getByText('Passwords do not match')).toBeVisible();
  await answer(page, { 'Confirm Password': 'zoe12345' }, 'Register');
  await dialog(page).getByRole('button', { name: 'Accept' }).click();
  await page.getByRole('button', { name: 'Send verification link' }).click();
  await expect(dialog(page)).toContainText('A verification email has been sent');

  await page.goto(await controls.mailedLink());
  await expect(dialog(page)).toContainText('has now been verified');
  await expect(page).toHaveURL(/\/members\/login$/);
  await dialog(page).getByRole('button').click();
  await askFor(page, 'zoe@example.com');
  await answer(page, { Password: 'zoe12345' }, 'Login');
  await expect(page).toHaveURL(/members\/modules\/\d+/);
});

test('a newcomer signs in with the next tap, whatever got lost of the registration', async ({
  page,
}) => {
  const person = { Password: 'moss1234', 'Confirm Password': 'moss1234' };
  const name = { 'First Name': 'Ada', 'Last Name': 'Moss' };
  for (const [email, lost, button] of [
    ['ada@example.com', '**/basic-registration/', 'Register'],
    ['ida@example.com', '**/demo/login/', 'Login'],
  ] as const) {
    await page.goto('/demo/login');
    await askFor(page, email);
    // The server has it, and its answer never comes.
    await page.route(lost, (route) => route.fetch().then(() => route.abort()), { times: 1 });
    await answer(page, { ...person, ...name }, 'Register');
    await expect(page.getByText('check your connection')).toBeVisible();
    if (button === 'Register') await page.getByRole('button', { name: button }).click();
    await expect(page.getByLabel('Password', { exact: true })).toHaveValue('moss1234');
    await expect(page.getByText('taken', { exact: true })).toBeHidden();
    await page.getByRole('button', { name: 'Login', exact: true }).click();
    await expect(page).toHaveURL(/modules/);
    expect(await isSignedIn(page)).toBe(true);
    await page.evaluate(() => localStorage.removeItem('tx-token'));
  }
});

test('the login leads on whoever is signed in, also by another tab, and asks whom the server refuses', async ({
  page,
  context,
  controls,
}) => {
  await page.goto('/members');
  const other = await context.newPage();
  await other.goto('/members');
  await askFor(other, 'ben@example.com');
  await askFor(page, 'ann@example.com');
  await answer(page, { Password: PASSWORD }, 'Login');
  for (const tab of [page, other]) await expect(tab).toHaveURL(/members\/modules\/\d+/);
  await other.goto('/members/login');
  await expect(other).toHaveURL(/members\/modules\/\d+/);

  await controls.fault({ path: 'apps/demo/modules/24/people/peoples/', status: 401 });
  await page.goto('/demo/modules/24');
  await expect(page.getByLabel('Email Address')).toBeVisible();
  await page.getByLabel('Email Address').fill('ann');
  expect(await isSignedIn(page), 'typing signs nobody out').toBe(true);
});

test('whoever leaves the login before its answer comes is signed in and stays there', async ({
  page,
  controls,
}) => {
  await page.goto('/demo/modules/23');
  await page.getByRole('button', { name: 'Show Profile' }).click();
  await page.getByRole('button', { name: 'Login' }).click();
  await askFor(page, 'ann@example.com');
  await controls.fault({ path: 'apps/demo/login/', delay: 1500 });
  await answer(page, { Password: PASSWORD }, 'Login');
  await page.goBack();
  await expect.poll(() => isSignedIn(page)).toBe(true);
  await page.waitForLoadState('networkidle');
  await expect(page).toHaveURL(/modules\/23/);
});

test('other tabs show the chats of whoever has signed in last', async ({ page, context, demo }) => {
  await signIn(page, demo, 'ben');
  await page.goto('/demo');
  const other = await context.newPage();
  await other.goto('/demo/chats');
  await expect(other.getByText('Ann Lee')).toBeVisible();
  for (const button of ['Logout', 'Login']) {
    await page.getByRole('button', { name: 'Show Profile' }).click();
    await page.getByRole('button', { name: button }).click();
  }
  await expect(other.getByText('You must be logged in')).toBeVisible();
  await askFor(page, 'ann@example.com');
  await answer(page, { Password: PASSWORD }, 'Login');
  await expect(other.getByRole('button', { name: 'Ben Osei' })).toBeVisible();
});

test('a sign-on and a verification that get lost can be tried again', async ({
  page,
  controls,
}) => {
  const retry = dialog(page).getByRole('button', { name: 'RETRY' });
  await page.goto('/members/session/3');
  await page.getByRole('button', { name: 'Sign in with Acme ID' }).click();
  await controls.fault({ path: 'auth/exchange-token/', drop: true });
  await page.getByRole('link').or(page.getByRole('button')).first().click();
  await expect(dialog(page)).toContainText('check your connection');
  await controls.mend();
  await retry.click();
  await expect(page).toHaveURL(/members\/session\/3$/);

  await controls.fault({ path: 'users/verify-email/*', drop: true });
  await page.goto('/members/verify/unknown');
  await expect(dialog(page)).toContainText('check your connection');
  await controls.mend();
  await retry.click();
  await expect(dialog(page)).not.toContainText('check your connection');
  await expect(page).not.toHaveURL(/verify/);
});

test('a forgotten password is replaced through a mailed link', async ({ page, controls }) => {
  await page.goto('/members');
  await askFor(page, 'ben@example.com');
  await page.getByRole('button', { name: 'Reset Password' }).click();
  await expect(dialog(page)).toContainText('An email to change your password has been sent');

  await page.goto(await controls.mailedLink());
  await answer(page, { Password: 'new one', 'Confirm Password': 'new one' }, 'Confirm');
  await expect(dialog(page)).toContainText('log in with your new password');
  await expect(page).toHaveURL(/\/members\/login$/);
  await dialog(page).getByRole('button').click();
  await askFor(page, 'ben@example.com');
  await answer(page, { Password: 'new one' }, 'Login');
  await expect(page).toHaveURL(/members\/modules\/\d+/);
});

test('an event with a passcode opens with the right one only', async ({ page }) => {
  await page.goto('/workshop');
  for (const wrong of ['9999', '0000']) {
    await answer(page, { Passcode: wrong }, 'Confirm');
    await expect(dialog(page)).toContainText('Invalid Passcode');
    expect(await page.locator('.tx-toast').count(), 'said once').toBe(0);
    await dialog(page).getByRole('button').click();
  }
  await answer(page, { Passcode: '1234' }, 'Confirm');
  await expect(page).toHaveURL(/workshop\/modules\/\d+/);
  await page.reload();
  await expect(page).toHaveURL(/workshop\/modules\/\d+/);
});

test('an identity provider signs in and leads on, and its token leaves the address', async ({
  page,
}) => {
  for (const [asked, place] of [
    ['/members/session/3', /members\/session\/3$/],
    ['/members', /members\/modules\/10\/html$/],
  ] as const) {
    await page.goto(asked);
    await page.getByRole('button', { name: 'Sign in with Acme ID' }).click();
    await page.getByRole('link').or(page.getByRole('button')).first().click();
    await expect(page).toHaveURL(place);
    expect(await isSignedIn(page)).toBe(true);
    await page.evaluate(() => localStorage.removeItem('tx-token'));
  }
});

test('an address is refused or sent to verify before a password is asked for', async ({ page }) => {
  await page.goto('/members');
  await askFor(page, 'x@elsewhere.org');
  await expect(page.getByText('You do not have access to this application')).toBeVisible();
  await page.getByLabel('Email Address').fill('eve@example.com');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('button', { name: 'Send verification link' })).toBeVisible();
});

test('after the sign-in a link leads on within the page, never elsewhere', async ({ page }) => {
  for (const [redirect, place] of [
    ['/demo/people/5', /\/demo\/people\/5$/],
    ['https://example.test/', /\/demo\/modules\/\d+/],
  ] as const) {
    await page.goto(`/demo/login?redirect=${encodeURIComponent(redirect)}`);
    await askFor(page, 'ann@example.com');
    await answer(page, { Password: PASSWORD }, 'Login');
    await expect(page).toHaveURL(place);
    await page.evaluate(() => localStorage.removeItem('tx-token'));
  }
});

test('signing out takes a private event off the device and out of other tabs', async ({
  page,
  context,
  controls,
}) => {
  test.slow();
  const login = (at: Page) => at.getByRole('heading', { name: 'Log In' });
  const kept = () => page.evaluate(readCopies);
  await page.goto('/demo');
  await expect(page.getByRole('button', { name: 'Speakers' })).toBeVisible();
  await expect.poll(async () => (await kept())['demo']).toContain('session');
  await page.goto('/members');
  await askFor(page, 'ann@example.com');
  await answer(page, { Password: PASSWORD }, 'Login');
  await expect.poll(async () => (await kept())['members']).toContain('people');
  const other = await context.newPage();
  await other.goto('/members');
  await expect(other.getByRole('banner')).toBeVisible();

  await page.getByRole('button', { name: 'Profile' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await expect(login(page)).toBeVisible();
  await expect(login(other)).toBeVisible();
  // Both tabs write what they hold every five seconds.
  await page.waitForTimeout(6000);
  const { members, demo } = await kept();
  expect(members?.sort()).toEqual(['app', 'applimitations', 'apptheme']);
  expect(demo).toContain('session');

  await controls.fault({ drop: true });
  await page.reload();
  await expect(login(page)).toBeVisible();
});

test('a screen of one’s own asks visitors to sign in, and leads on there', async ({
  page,
  controls,
}) => {
  await page.goto('/demo/modules/23');
  await expect(page.getByText('Getting here')).toBeVisible();
  await page.goto('/demo/user/profile');
  await askFor(page, 'ann@example.com');
  // A visitor's own reading may still be under way.
  await page.waitForLoadState('networkidle');
  const lists = async () =>
    (await controls.requests()).filter(({ path }) => path.endsWith('/demo/sessions/')).length;
  const before = await lists();
  await answer(page, { Password: PASSWORD }, 'Login');
  await expect(page.getByLabel('First Name')).toHaveValue('Ann');
  await expect(page).toHaveURL(/\/demo\/user\/profile$/);
  await page.waitForLoadState('networkidle');
  expect((await lists()) - before, 'readings of the lists').toBe(1);
  await page.goBack();
  await expect(page.getByText('Getting here'), 'not the login').toBeVisible();

  await page.goForward();
  await page.getByRole('button', { name: 'Profile' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await expect(page).toHaveURL(/\/demo\/modules\/10\/widget$/);
  await expect(page.getByRole('button', { name: 'Expand Menu' })).toBeVisible();
  await expect(
    page.getByRole('button', { name: 'Back', exact: true }),
    'to a private one',
  ).toBeHidden();
  await page.goBack();
  await expect(page.getByText('Getting here'), 'not the private one').toBeVisible();
});

test('"back" leads out of the event’s home at once, where a sign-out has led there again', async ({
  page,
  demo,
}) => {
  const tapInProfile = async (name: string) => {
    await page.getByRole('button', { name: 'Profile' }).click();
    await page.getByRole('button', { name, exact: true }).click();
  };
  await signIn(page, demo);
  await page.goto('/demo/modules/23');
  await page.goto('/demo/modules/10');
  await tapInProfile('My Notes');
  await expect(page).toHaveURL(/notes/);
  await tapInProfile('Logout');
  await expect(page).toHaveURL(/modules\/10/);
  await expect(page.getByRole('button', { name: 'Speakers' })).toBeVisible();
  // It stands twice in the browser's history for a moment.
  type Browser = { navigation: { currentEntry: { index: number } } };
  const getIndex = () => (window as unknown as Browser).navigation.currentEntry.index;
  await expect.poll(() => page.evaluate(getIndex)).toBe(1);
  await page.goBack();
  await expect(page).toHaveURL(/modules\/23/);
});

import type { Page } from '@playwright/test';
import { expect, readCopies, signIn, test } from './fixtures';

// Wide enough for the menu to stand.
test.use({ viewport: { width: 1280, height: 800 } });

const splash = (page: Page) => page.locator('#tx-splashscreen');
const event = (page: Page) => page.getByRole('navigation', { name: 'Menu' });

/** Goes to another address as a link inside the page does. */
async function follow(page: Page, path: string) {
  await page.evaluate((to) => {
    history.pushState(null, '', to);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
}

/** The records of an event are on the device once its frame has saved them. */
async function openAndKeep(page: Page) {
  await page.goto('/demo');
  await expect(event(page)).toBeVisible();
  await expect.poll(() => page.evaluate(readCopies)).toHaveProperty('demo');
}

test('an address opens its event on the homepage', async ({ page, controls }) => {
  await page.goto('/demo');
  await expect(page).toHaveURL(/\/demo\/modules\/10\/widget$/);
  await expect(event(page)).toBeVisible();
  await expect(splash(page)).toHaveClass(/tx-hide/);
  const asked = (await controls.requests()).map(({ path }) => path);
  const bundles = asked.filter((path) => path.includes('bootstrap/'));
  expect(bundles, 'each bundle is asked for once').toHaveLength(2);
  const lists = async () => (await controls.requests()).map(({ path }) => path);
  await expect.poll(lists, 'the menu is read again').toContain('/api/apps/demo/modules/');
});

test('what a module screen needs is asked for before the page starts, and once', async ({
  page,
  controls,
}) => {
  await page.goto('/demo/modules/20/agenda');
  await expect(page.locator('.star').first()).toBeVisible();
  const asked = (await controls.requests()).map(({ path }) => path);
  const records = asked.filter((path) => path.startsWith('/api/'));
  const settings = '/api/apps/demo/modules/20/agenda/';
  expect(records.filter((path) => path === settings)).toHaveLength(1);
  expect(records.slice(0, 3), 'beside both bundles').toContain(settings);
  const ahead = page.locator('link[rel=modulepreload]');
  expect(await ahead.count()).toBeGreaterThan(1);
  await page.goto('/demo/session/11');
  expect(await ahead.count(), 'what all screens share, where no module is named').toBe(1);
  await page.goto('/demo');
  expect(await ahead.count(), 'the home screen comes with the page').toBe(0);
});

test('an address opens its screen with and without a slash at its end', async ({ page }) => {
  for (const path of ['reset?token=t&uid=1', 'reset/?token=t&uid=1', 'note?noteId=1', 'chats/']) {
    await page.goto(`/demo/${path}`);
    await expect(event(page)).toBeVisible();
    await expect(splash(page)).toHaveClass(/tx-hide/);
    // For a note a visitor signs in first, and then comes back to it.
    expect(decodeURIComponent(page.url()), 'not sent home').toContain(
      `/demo/${path.split(/[/?]/)[0]}`,
    );
  }
});

test('an address with a stray "%" says that nothing is there', async ({ page }) => {
  // The demo refuses such an address; other hosts answer it with the page.
  await page.route('**/session/50%', async (route) =>
    route.fulfill({
      response: await route.fetch({ url: new URL('/demo', route.request().url()).href }),
    }),
  );
  await page.goto('/demo/session/50%');
  await expect(page.getByText("can't find what you are looking for")).toBeVisible();
});

test('an address that names no event starts none', async ({ page, controls }) => {
  await page.goto('/');
  await page.waitForLoadState('networkidle');
  const asked = (await controls.requests()).map(({ path }) => path);
  expect(asked.filter((path) => path.startsWith('/api/'))).toEqual([]);
  await expect(page.getByRole('heading')).toHaveText(/can't find what you are looking for/);
  await expect(splash(page)).toHaveClass(/tx-hide/);
});

test('a site for one event opens it, whatever its address names, but for other events', async ({
  page,
}) => {
  await page.addInitScript(() => (globalThis.APP = 'demo'));
  for (const [path, event] of [
    ['/workshop', 'workshop'],
    ['/agenda', 'demo'],
    ['/', 'demo'],
  ] as const) {
    await page.goto(path);
    await expect(page).toHaveURL(new RegExp(`/${event}/\\w+`));
    await expect(splash(page)).toHaveClass(/tx-hide/);
  }
  await page.goBack();
  await expect(page, 'not the bare address').toHaveURL(/\/demo\/\w+/);
});

test('a private event asks for a login first', async ({ page }) => {
  await page.goto('/members');
  await expect(page).toHaveURL(/\/members\/login$/);
});

test('an event that is not there says so, also after a reload, and can be tried again, which a later reload does', async ({
  page,
  controls,
}) => {
  await controls.fault({ path: 'bootstrap/demo/general/', status: 503 });
  await page.goto('/demo');
  const retry = page.getByRole('button', { name: /retry/i });
  await expect(page).toHaveURL(/\/failed-to-load\/demo$/, { timeout: 15_000 });
  await expect(splash(page)).toHaveClass(/tx-hide/);
  await page.reload();
  await expect(splash(page)).toHaveClass(/tx-hide/);
  await controls.mend();
  await retry.click();
  await expect(page).toHaveURL(/\/demo\/modules\/10\/widget$/);
  await page.goto('/failed-to-load/demo');
  await expect(page).toHaveURL(/\/demo\/modules\/10\/widget$/);
});

for (const [name, fault] of [
  ['the API is cut off', { drop: true }],
  ['no request is answered', { hang: true }],
] as const) {
  test(`an event that was opened before opens while ${name}`, async ({ page, controls }) => {
    await openAndKeep(page);
    await controls.fault({ path: '*', ...fault });
    await page.goto('/demo');
    await expect(event(page)).toBeVisible();
    await expect(splash(page)).toHaveClass(/tx-hide/);
  });
}

test('a signed-in attendee finds what is their own without a network', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  await page.goto('/demo');
  const kept = async () => (await page.evaluate(readCopies))['demo'];
  const own = ['chat', 'completed-challenge', 'meeting-revision', 'pollresponse'];
  await expect.poll(kept).toEqual(expect.arrayContaining(own));
  await controls.fault({ path: '*', drop: true });
  for (const [path, content] of [
    ['chats', 'Two are in the bag with your name on it'],
    ['meetings/manage', 'Kerbs on Tallow Lane'],
    ['modules/32', '1/2'],
    ['modules/35', /1\/\d\s*Points\s*15/],
    ['user/alerts', 'Speakers: sound check'],
    ['user/personal-agenda', 'The fifteen-year street'],
  ] as const) {
    await page.goto(`/demo/${path}`);
    await expect(page.getByRole('main').getByText(content).first()).toBeVisible();
  }
});

test('going back while another event loads leaves the first one whole', async ({
  page,
  controls,
}) => {
  await page.goto('/demo');
  await expect(event(page)).toBeVisible();
  await controls.fault({ path: 'bootstrap/workshop/general/', hang: true });
  await follow(page, '/workshop');
  await expect(splash(page)).not.toHaveClass(/tx-hide/);
  await page.goBack();
  await expect(splash(page)).toHaveClass(/tx-hide/);
  await expect(event(page)).toBeVisible();
  await expect(page).toHaveURL(/\/demo\/modules\/10\/widget$/);
});

test('an event that loads too late changes nothing on the one that was opened instead', async ({
  page,
  controls,
}) => {
  await page.goto('/demo');
  await expect(event(page)).toBeVisible();
  await controls.fault({ path: 'bootstrap/workshop/general/', delay: 3000 });
  const late = page.waitForResponse(/bootstrap\/workshop\/general/);
  await follow(page, '/workshop');
  await expect(splash(page)).not.toHaveClass(/tx-hide/);
  await follow(page, '/members');
  const login = page.getByRole('heading', { name: 'Log In' });
  await expect(login).toBeVisible();
  await late;
  await page.waitForTimeout(500);
  await expect(login).toBeVisible();
  await expect(page).toHaveURL(/\/members\/login$/);
});

test('a change of the event reaches the page at once', async ({ page, controls }) => {
  await page.goto('/demo');
  await expect(event(page)).toBeVisible();
  const app = await (await page.request.get('/api/apps/demo/')).json();
  await expect(async () => {
    await controls.publish('demo', 'app.update', { ...app, name: 'Renamed Forum' });
    await expect(page).toHaveTitle('Renamed Forum', { timeout: 1000 });
  }).toPass();
});

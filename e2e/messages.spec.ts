import type { Page } from '@playwright/test';
import { alert } from '../demo/records';
import { expect, readCopies, signIn, test } from './fixtures';

test("an organiser's alert pops up on an open page and counts until it is read", async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  await page.goto('/demo');
  const count = page.locator('.navbar-right-notifications .tx-badge');
  await expect(page.locator('.navbar-right-chat .tx-badge')).toHaveText('1');
  const popup = page.getByRole('dialog', { name: 'Alerts' });
  // The page hears of changes once it has joined the event's channel.
  await expect(async () => {
    const start = new Date(Date.now() + 1000).toISOString();
    const record = alert({ id: 90, start, description: 'Room <Alpha>\nis open' });
    await controls.publish('demo', 'alert.create', record);
    await expect(popup).toContainText('Room <Alpha>', { timeout: 3000 });
  }).toPass();
  await expect(count).toHaveText('1');

  // What comes meanwhile pops up next, and whoever follows its link has read it.
  const link = '<a href="/demo/modules/20">The programme has changed</a>';
  const start = new Date().toISOString();
  await controls.publish('demo', 'alert.create', alert({ id: 91, start, description_rich: link }));
  await expect(count).toHaveText('2');
  await popup.getByText('Close', { exact: true }).last().click();
  await popup.getByText('The programme has changed').click();
  await expect(page).toHaveURL(/modules\/20/);
  await expect(count).toHaveCount(0);
  await page.locator('.navbar-right-notifications button').click();
  await expect(page.locator('tx-alert-card', { hasText: 'Room <Alpha>' })).toBeVisible();
  await expect(count).toHaveCount(0);
});

test('two people chat live, and a lost network loses nothing', async ({
  page: ann,
  browser,
  demo,
}) => {
  test.slow();
  const ben = await (await browser.newContext()).newPage();
  const said = (page: Page) => page.locator('tx-chat-message bdi').last();
  const say = async (page: Page, text: string) => {
    await page.getByLabel('Message').fill(text);
    await page.getByText('Send').click();
    // On a phone the keyboard stays.
    await expect(page.getByLabel('Message')).toBeFocused();
  };
  for (const [page, user] of [
    [ann, 'ann'],
    [ben, 'ben'],
  ] as const) {
    await signIn(page, demo, user);
    await page.goto('/demo/chat/40');
    // What comes from now on is told.
    await expect(page.getByRole('log')).toHaveAttribute('aria-busy', 'false');
  }
  await say(ann, 'In ten minutes');
  await expect(said(ben)).toHaveText('In ten minutes');

  await ann.context().setOffline(true);
  await say(ann, 'Are you there?');
  await expect(ann.getByLabel('Message')).toHaveValue('Are you there?');
  await say(ben, 'Bring coffee');
  await ann.context().setOffline(false);
  await ann.getByText('Send').click();
  await expect(said(ben)).toHaveText('Are you there?');
  await expect(ann.getByText('Bring coffee')).toBeInViewport();
  // Read while the chat is open: no count is left.
  await expect(ann.locator('.navbar-right-chat .tx-badge')).toHaveCount(0);
  await ben.context().close();
});

/** The kinds of records that belong to one attendee, or to a few. */
const PRIVATE = /^(chat.*|txnote|meeting-(proposal|revision)|pollresponse|completed-challenge)$/;

/** Sends what a screen would, for whoever holds the page. */
async function send(page: Page, path: string, body: object) {
  const status = await page.evaluate(
    async ([to, fields]) => {
      const read = (key: string) => JSON.parse(localStorage.getItem(key) ?? '{}') as never;
      const { token } = read('tx-token') as { token?: string };
      const { $$_: anonymous_id } = read('anon-token') as { $$_?: string };
      const answer = await fetch(`/api/apps/demo/${to}/`, {
        method: 'POST',
        headers: {
          'Content-Type': 'application/json',
          ...(token && { Authorization: `Token ${token}` }),
        },
        body: JSON.stringify({ anonymous_id, ...fields }),
      });
      return answer.status;
    },
    [path, body] as const,
  );
  expect(status, path).toBeLessThan(300);
}

test('a device holds what is its attendee’s own, and nothing of it after a sign-out', async ({
  page: ann,
  browser,
  demo,
}) => {
  test.slow();
  const open = async () => (await browser.newContext()).newPage();
  const [ben, visitor] = [await open(), await open()];
  await signIn(ann, demo);
  await signIn(ben, demo, 'ben');
  for (const page of [ann, ben, visitor]) await page.goto('/demo');
  const holds = async (page: Page, text: string) =>
    JSON.stringify(await page.context().storageState({ indexedDB: true })).includes(text);
  const kinds = async (page: Page) =>
    (await page.evaluate(readCopies))['demo']?.filter((kind) => PRIVATE.test(kind));

  const text = 'Not for Ann';
  // Each page hears of it once it has joined the event's channel.
  await expect(async () => {
    // Nobody can have two meetings at one time.
    const start = new Date().toISOString();
    await send(ben, 'users/ben/notes', { title: text });
    await send(ben, 'chats', { peers: [9, 12] });
    await send(ben, 'meetings/create', { title: text, participants: [9, 12], start, end: start });
    await send(ben, 'pollresponses/submit', { poll: 7, response: [12], response_type: 'x' });
    await send(ben, 'chats/40/messages', { text: 'For Ann' });
    await send(visitor, 'pollresponses/submit', { poll: 7, response: [12], response_type: 'x' });
    const heard = async () => [await holds(ann, 'For Ann'), await kinds(visitor)];
    await expect.poll(heard, { timeout: 10_000 }).toEqual([true, ['pollresponse']]);
  }).toPass();
  const held = await Promise.all([ben, ann, visitor].map((page) => holds(page, text)));
  expect(held).toEqual([true, false, false]);

  await ann.getByRole('button', { name: 'Profile' }).click();
  await ann.getByRole('button', { name: 'Logout' }).click();
  // The page writes what it holds every five seconds.
  await ann.waitForTimeout(6000);
  expect(await kinds(ann)).toEqual([]);
  for (const page of [ben, visitor]) await page.context().close();
});

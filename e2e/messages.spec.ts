import type { Page } from '@playwright/test';
import { alert } from '../demo/records';
import { expect, signIn, test } from './fixtures';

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
  await popup.getByText('Go To Alerts').click();
  await expect(page.locator('tx-alert-card').first()).toContainText('Room <Alpha>');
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
  };
  for (const [page, user] of [
    [ann, 'ann'],
    [ben, 'ben'],
  ] as const) {
    await signIn(page, demo, user);
    await page.goto('/demo/chat/40');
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

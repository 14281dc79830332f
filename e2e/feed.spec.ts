import type { Locator, Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures';

const post = (page: Page, text: string) => page.locator('tx-feed-post', { hasText: text });
const mind = (page: Page) => page.getByLabel("What's on your mind?");
const submit = (page: Page) => page.locator('tx-feed-post-submit button[type=submit]');

/** Until the first posts are gone: only the pages around the reader are there. */
async function readOn(page: Page) {
  const first = post(page, 'The soup is back');
  await expect(first).toBeVisible();
  await expect(async () => {
    await page.locator('tx-feed-post').last().scrollIntoViewIfNeeded();
    await expect(first).toHaveCount(0, { timeout: 500 });
  }).toPass();
}

test('a feed keeps its reader in place while others post, and on the way back', async ({
  page,
  demo,
  browser,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/modules/36');
  const read = post(page, 'Three children tested our slide');
  await expect(async () => {
    await page.locator('tx-feed-post').last().scrollIntoViewIfNeeded();
    await expect(read).toHaveCount(1, { timeout: 500 });
  }).toPass();
  await read.evaluate((one) => one.scrollIntoView({ block: 'center' }));
  // The frame's notice of pending meetings may come above the screen meanwhile.
  const top = async (one: Locator) => (await one.boundingBox())?.y ?? NaN;
  const place = async () => Math.round((await top(read)) - (await top(page.getByRole('main'))));
  const before = await place();
  // Only the pages around the reader are there.
  await expect(post(page, 'The soup is back')).toHaveCount(0);

  const other = await (await browser.newContext({ baseURL: demo.url })).newPage();
  await signIn(other, demo, 'ben');
  await other.goto('/demo/modules/36');
  const write = async (text: string) => {
    await mind(other).fill(text);
    await submit(other).click();
  };
  await write('Who has the key to the tower?');
  await expect(page.getByRole('button', { name: '1 New Posts' })).toBeInViewport();
  expect(await place()).toBe(before);

  // A real click would scroll first, where the button for new posts lies above.
  await read.getByRole('button', { name: /ago/ }).dispatchEvent('click');
  await expect(page).toHaveURL(/people/);
  await page.goBack();
  // The browser rounds scrolled distances to its own pixels.
  await expect.poll(async () => Math.abs((await place()) - before)).toBeLessThanOrEqual(1);

  await write('Found it.');
  await page.getByRole('button', { name: '1 New Posts' }).click();
  await expect(post(page, 'Found it.')).toBeInViewport();
  await expect(mind(page)).toBeInViewport();
  await other.context().close();
});

test('a feed that was lost comes when the network is back', async ({ page, context, controls }) => {
  await controls.fault({ path: 'apps/demo/feedposts/table/', status: 500, times: 1 });
  await page.goto('/demo/modules/36');
  await expect(page.getByRole('button', { name: /retry/i })).toBeVisible();
  await context.setOffline(true);
  await context.setOffline(false);
  await expect(post(page, 'Standing room only')).toBeVisible();
});

test('posts that do not come at either end say so, move nothing, and come by themselves', async ({
  page,
  controls,
}) => {
  await page.clock.install();
  await page.goto('/demo/modules/36');
  await readOn(page);
  await controls.fault({ path: 'apps/demo/feedposts/table/', delay: 300, status: 503 });
  const scrollTo = (top: number) =>
    page.locator('.tx-list-screen').evaluate((area, to) => (area.scrollTop = to), top);
  const earlier = page.locator('tx-feed-view').getByRole('button', { name: /retry/i });
  const later = page.locator('tx-records-notice').getByRole('button', { name: /retry/i });
  await scrollTo(1e6);
  await expect(later).toBeVisible();

  await scrollTo(0);
  const read = page.locator('tx-feed-post').first();
  const place = await read.boundingBox();
  await expect(earlier).toBeVisible();
  expect(await read.boundingBox()).toEqual(place);
  await earlier.click();
  // Who turns round has to hear of the other end, too.
  await scrollTo(1e6);
  await expect(later).toBeVisible();

  await scrollTo(0);
  await expect(earlier).toBeVisible();
  await controls.mend();
  const id = await read.getAttribute('id');
  await expect(async () => {
    await page.clock.fastForward('00:11');
    const before = page.locator(`.page:has(tx-feed-post) ~ .page #${id}`);
    await expect(before).toBeInViewport({ timeout: 500 });
  }).toPass();
});

test('a post and a comment that get lost are still there to be sent again', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/modules/36');
  const buffer = await (await page.request.get('/img/Morrowfield.png')).body();
  const photo = page.locator('tx-feed-post-submit input');
  await mind(page).fill('From the tower');
  await photo.setInputFiles({ name: 'a.heic', mimeType: 'image/heic', buffer: Buffer.from('?') });
  await expect(page.getByText('Something has gone wrong')).toBeVisible();
  await photo.setInputFiles({ name: 'town.png', mimeType: 'image/png', buffer });
  const failure = { status: 500, delay: 500, times: 1 };
  await controls.fault({ method: 'POST', path: 'apps/demo/feedposts/', ...failure });
  await expect(page.locator('tx-feed-post-submit .photo img')).toBeVisible();
  const place = await submit(page).boundingBox();
  await submit(page).click();
  await expect(page.locator('tx-feed-post-submit').getByRole('status')).toBeVisible();
  expect(await submit(page).boundingBox(), 'a second tap opens no post').toEqual(place);
  await expect(page.getByText('There was a problem completing that request')).toBeVisible();
  await expect(mind(page)).toHaveValue('From the tower');
  await expect(mind(page)).toBeFocused();
  // What is there stays until the new list is.
  await controls.fault({ path: 'apps/demo/feedposts/table/', status: 500, times: 2 });
  await submit(page).click();
  const newPosts = page.getByRole('button', { name: '1 New Posts' });
  await newPosts.click();
  await expect(newPosts).toBeEnabled();
  expect(await page.locator('.tx-toast', { hasText: 'check your connection' }).count()).toBe(0);
  await newPosts.click();
  const sent = post(page, 'From the tower');
  await expect(sent.locator('.photo img')).toHaveAttribute('src', /store/);
  await expect(mind(page)).toHaveValue('');
  await expect(page.locator('tx-feed-post-submit .photo')).toBeHidden();
  const uploads = (await controls.requests()).filter(({ path }) => path.includes('upload-url'));
  expect(uploads).toHaveLength(1);

  await sent.getByRole('button', { name: 'Comment' }).click();
  const comment = sent.getByLabel('Add a comment');
  await expect(comment).toBeFocused();
  await comment.fill('Windy up here');
  await controls.fault({ method: 'POST', path: 'apps/demo/feedpostcomments/', drop: true });
  await sent.getByRole('button', { name: 'Submit' }).click();
  await expect(page.locator('.tx-toast', { hasText: 'check your connection' })).toBeVisible();
  await expect(comment).toBeEnabled();
  await controls.mend();
  await sent.getByRole('button', { name: 'Submit' }).click();
  await expect(sent.locator('tx-feed-post-comment')).toHaveText(/Windy up here/);
  await expect(comment).toHaveValue('');
  await expect(comment).toBeFocused();
});

test('a post that is stored late shows, though its writer has left and come back meanwhile', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  // The event's channel is a service of its own: it may tell of a post after the server has answered.
  await page.routeWebSocket(/./, (channel) => {
    const server = channel.connectToServer();
    server.onMessage((message) => setTimeout(() => channel.send(message), 300));
  });
  await page.goto('/demo/modules/36');
  await controls.fault({ method: 'POST', path: 'apps/demo/feedposts/', delay: 2000 });
  const leave = async () => {
    await page.getByRole('button', { name: 'Alerts' }).click();
    await expect(mind(page)).toBeHidden();
    await page.goBack();
  };
  for (const [text, comeBack] of [
    ['Slow going', leave],
    ['Slower', () => page.reload()],
  ] as const) {
    await mind(page).fill(text);
    await submit(page).click();
    await comeBack();
    await expect(mind(page)).toHaveValue(text);
    await expect(post(page, text)).toHaveCount(1);
    await expect(mind(page)).toHaveValue('');
  }

  await mind(page).fill('Slowest');
  await submit(page).click();
  const read = post(page, 'Standing room only');
  await read.evaluate((one) => one.scrollIntoView());
  await page.getByRole('button', { name: '1 New Posts' }).click({ trial: true });
  await expect(read, 'who reads on meanwhile stays there').toBeInViewport();
  await page.getByRole('button', { name: '1 New Posts' }).click();
  await expect(post(page, 'Slowest')).toBeInViewport();
  await expect(mind(page)).toHaveValue('');

  await controls.mend();
  await controls.fault({ path: 'apps/demo/feedposts/table/', delay: 2000 });
  const list = page.waitForRequest(/feedposts.table/);
  await mind(page).fill('Stored at once');
  await submit(page).click();
  await list;
  await read.evaluate((one) => one.scrollIntoView());
  await page.getByRole('button', { name: '1 New Posts' }).click({ trial: true });
  await expect(read, 'also while the list is on its way').toBeInViewport();
});

test('a post whose answer is lost moves nobody who has read on, and is found on the way back', async ({
  page,
  demo,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/modules/36');
  let lose!: () => void;
  const lost = new Promise<void>((resolve) => (lose = resolve));
  await page.route(/feedposts.\?/, async (route) => {
    await route.fetch();
    await lost;
    await route.abort();
  });
  await mind(page).fill('Only once');
  await submit(page).click();
  await readOn(page);
  const read = page.locator('tx-feed-post').last();
  await read.scrollIntoViewIfNeeded();
  const text = await read.innerText();
  lose();
  await expect(page.locator('.tx-toast', { hasText: 'check your connection' })).toBeVisible();
  await expect(post(page, text)).toBeInViewport();
  await expect(async () => {
    await page.locator('tx-feed-post').first().scrollIntoViewIfNeeded();
    await expect(post(page, 'Only once')).toHaveCount(1, { timeout: 500 });
  }).toPass();
  await expect(mind(page)).toHaveValue('');
});

test('the answer to a post that is shown already moves nobody who reads on', async ({
  page,
  demo,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/modules/36');
  await mind(page).fill('Shown early');
  let answer!: () => void;
  const isRead = new Promise<void>((resolve) => (answer = resolve));
  await page.route(
    ({ pathname }) => pathname.endsWith('/feedposts/'),
    async (route) => {
      const response = await route.fetch();
      await isRead;
      await route.fulfill({ response });
    },
  );
  await submit(page).click();
  await page.getByRole('button', { name: 'Alerts' }).click();
  await expect(mind(page)).toBeHidden();
  await page.goBack();
  await expect(post(page, 'Shown early')).toHaveCount(1);
  const area = page.locator('tx-feed-module > div');
  await area.evaluate((list) => (list.scrollTop = 60));
  answer();
  await expect(mind(page)).toHaveValue('');
  expect(await area.evaluate((list) => list.scrollTop)).toBe(60);
});

test('the keyboard goes on from a post that was sent, and from one that is deleted', async ({
  page,
  demo,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/modules/36');
  await mind(page).fill('Too soon');
  await submit(page).press('Enter');
  const sent = post(page, 'Too soon');
  await expect(sent.getByRole('article')).toBeFocused();
  await sent.getByRole('button', { name: 'Delete Post' }).press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).press('Enter');
  await expect(sent).toHaveCount(0);
  await expect(page.locator('tx-feed-post').first()).toBeFocused();
});

import type { Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures';

test.use({ viewport: { width: 1280, height: 800 }, isMobile: false });

/** Where the one video is, and whether it plays. */
const video = (page: Page) => () =>
  page.evaluate(() => {
    const floating = document.pictureInPictureElement as HTMLVideoElement | null;
    const shown = floating ?? document.querySelector('video');
    if (!shown) return 'none';
    const isPlaying = !shown.paused && shown.currentTime > 0;
    return `${isPlaying ? 'plays' : 'waits'} ${floating ? 'in its window' : 'in the page'}`;
  });

test('a stream goes on in a floating window, and stops when told so', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  const isReported = async () =>
    (await controls.requests()).some(({ path }) => path.endsWith('/live-streams/7/notify-closed/'));
  const leaveFor = (module: string) => page.getByRole('button', { name: module, exact: true });

  await page.goto('/demo/modules/38');
  const start = page.getByRole('button', { name: 'Go to live stream' }).first();
  await expect(start).toHaveAccessibleDescription('Main hall');
  await start.click();
  await expect.poll(video(page)).toBe('plays in the page');
  await leaveFor('Speakers').click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect.poll(video(page)).toBe('plays in its window');

  // Sent back, it leads to where it came from.
  await page.evaluate(() => document.exitPictureInPicture());
  await expect(page).toHaveURL(/\/stream\/7$/);
  await expect.poll(video(page)).toBe('plays in the page');
  expect(await isReported()).toBe(false);

  await leaveFor('Venue').click();
  await page.keyboard.press('Escape');
  await expect.poll(isReported).toBe(true);
  expect(await video(page)()).toBe('none');
  await expect(page).toHaveURL(/\/map$/);
});

test("a session's stream starts by itself when the organisers begin", async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/modules/20');
  await page.getByRole('link', { name: 'Doors I could not open' }).click();
  await expect(page.locator('video')).toBeVisible();
  expect(await video(page)()).toBe('waits in the page');
  await controls.publish('lastyear', 'livestream.update', { id: 3, status: 'active' });
  await controls.publish('demo', 'livestream.update', { id: 3, status: 'active' });
  await expect(page.getByText('The live stream is about to start...')).toBeVisible();
  await expect.poll(video(page)).toBe('plays in the page');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a stream that is over can be watched again from the page that waited for it', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/stream/8');
  await expect(page.getByText('This stream is not live at the moment')).toBeVisible();
  await controls.publish('demo', 'livestream.update', { id: 8, complete: true });
  await page.getByRole('button', { name: 'Watch replay' }).click();
  await expect.poll(video(page)).toBe('plays in the page');
});

test('a stream comes only while somebody watches', async ({ page, demo, controls }) => {
  const parts = async () =>
    (await controls.requests()).filter(({ path }) => path.startsWith('/media/')).length;
  // As browsers do before the first tap. To them, whatever a test does in the page is one.
  await page.addInitScript(() => {
    let hasTapped = false;
    addEventListener('click', () => (hasTapped = true), true);
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function () {
      return hasTapped ? play.call(this) : Promise.reject(new DOMException('', 'NotAllowedError'));
    };
  });
  await signIn(page, demo);
  await page.clock.install();
  await page.goto('/demo/stream/7');
  const start = page.getByRole('button', { name: 'Go to live stream' });
  await expect(start).toBeVisible();
  await page.waitForTimeout(500);
  expect(await parts()).toBe(0);

  await start.click();
  await expect.poll(video(page)).toBe('plays in the page');
  await page.evaluate(() => document.querySelector('video')!.pause());
  await page.waitForTimeout(500);
  const before = await parts();
  await page.clock.fastForward('00:30');
  await page.waitForTimeout(500);
  expect(await parts()).toBe(before);
  await page.evaluate(() => document.querySelector('video')!.play());
  await expect.poll(parts).toBeGreaterThan(before);
});

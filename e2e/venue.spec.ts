import { expect, signIn, test } from './fixtures';

test('a plan shows its pins where they belong, and each tells its name', async ({
  page,
  controls,
}) => {
  await page.goto('/demo/modules/22');
  await page.getByRole('button', { name: 'Ground floor' }).click();

  const plan = page.getByRole('region', { name: 'Ground floor' });
  const pin = plan.getByRole('button', { name: 'Registration' });
  await expect(pin).toBeVisible();
  const picture = plan.locator('.leaflet-image-layer');
  const { x, y, width, height } = (await picture.boundingBox())!;
  const box = (await pin.boundingBox())!;
  expect(width).toBeCloseTo((await plan.boundingBox())!.width, 0);
  // Its point stands below the middle of what is hit.
  expect((box.x + 22 - x) / width).toBeCloseTo(0.18, 2);
  expect((box.y + 35 - y) / height).toBeCloseTo(0.72, 2);

  await pin.click();
  const name = plan.locator('.leaflet-popup');
  await expect(name).toHaveText('Registration');
  // The page hears of another pin's new name once it has joined the event's channel.
  await expect(async () => {
    await controls.publish('demo', 'pindrop.update', { id: 41, location_name: 'Tea bar' });
    await expect(plan.getByRole('button', { name: 'Tea bar' })).toBeVisible({ timeout: 1000 });
  }).toPass();
  await expect(name).toHaveText('Registration');
  await plan.focus();
  await page.keyboard.press('+');
  await expect.poll(async () => (await picture.boundingBox())!.width).toBeGreaterThan(width * 1.9);
  // A zoom that the attendee does not wait for ends without an error.
  await page.keyboard.press('+');
  await page.goBack();
  await expect(plan).toBeHidden();
  await page.waitForTimeout(400);
});

test('a link to a pin shows only this one, until all are asked for', async ({ page, controls }) => {
  await controls.fault({ path: '/img/ground-floor.png', delay: 1500 });
  await page.goto('/demo/map/30?pindrops=41');
  await expect(page.locator('tx-image-map').getByRole('status'), 'is on its way').toBeVisible();
  const pins = page.locator('.pin');
  await expect(pins).toHaveAccessibleName('Coffee bar');
  const all = page.getByRole('button', { name: 'See all' });
  // Drawn large, the plan reaches below it; a click would go through a plan that hides it.
  await page.addStyleTag({ content: 'tx-map img { pointer-events: auto !important; }' });
  const { x, y } = (await all.boundingBox())!;
  await expect(async () => {
    await page.getByRole('button', { name: 'Zoom in' }).click();
    const plan = (await page.locator('tx-map img').boundingBox())!;
    expect([plan.x + plan.width > x, plan.y < y]).toEqual([true, true]);
  }).toPass();
  await all.click();
  await expect(pins).toHaveCount(3);
  await expect(all).toBeHidden();
});

test('a document opens with one tap, with the right to read it', async ({ page, demo }) => {
  await signIn(page, demo);
  const token = page.waitForResponse(/get-download-token/);
  await page.goto('/demo/modules/23');
  await token;
  const opened = page.context().waitForEvent('request', (one) => one.url().includes('/download/'));
  await page.getByRole('link', { name: 'Programme to print' }).click();
  const file = await opened;
  expect(file.url()).toMatch(/documents\/5\/download\/\?token=\w+/);
  expect((await file.response())?.status()).toBe(200);
});

test('the feed of an account of the event’s fills the screen', async ({ page, controls }) => {
  await page.route('https://www.facebook.com/**', (route) => route.fulfill({ body: '' }));
  await controls.publish('demo', 'social-media.update', { id: 16, facebook_username: 'forum' });
  await page.goto('/demo/modules/16/socialmedia');
  await page.getByRole('button', { name: 'facebook' }).click();
  const frame = page.locator('iframe[title="forum"]');
  const getHeight = () => frame.evaluate(({ clientHeight }) => clientHeight / innerHeight);
  await expect.poll(getHeight).toBeGreaterThan(0.7);
});

import { expect, saveData, signIn, test } from './fixtures';

test('the attendee crops a picture, and it is theirs once the profile is saved', async ({
  context,
  page,
  controls,
}) => {
  await saveData(page);
  await page.goto('/members');
  await page.getByLabel('Email Address').fill('ann@example.com');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByLabel('Password').fill('demo1234');
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page).toHaveURL(/members\/modules/);
  await page.getByRole('button', { name: 'Show Profile' }).click();
  await page.getByRole('button', { name: 'My Profile' }).click();

  const card = page.getByRole('region', { name: 'Profile Image' });
  const choose = async (buffer: Buffer, mimeType = 'image/png') =>
    card.locator('input').setInputFiles({ name: 'my photo.png', mimeType, buffer });
  await choose(Buffer.alloc(6_000_000));
  await expect(page.getByText('Image must be less than 5Mb')).toBeVisible();

  const picture = await (await page.request.get('/img/Morrowfield.png')).body();
  // The cropper's scripts come when it is first needed.
  await context.setOffline(true);
  await choose(picture);
  await expect(page.getByText('Please check your connection')).toBeVisible();
  await context.setOffline(false);
  const cropper = page.getByRole('dialog', { name: 'Image Cropper' });
  await choose(picture);
  await cropper.getByRole('button', { name: 'CANCEL' }).click();
  await expect(cropper).toBeHidden();
  const scrolls = await page.evaluate(() => {
    const options = { key: 'ArrowDown', bubbles: true, cancelable: true };
    return document.body.dispatchEvent(new KeyboardEvent('keydown', options));
  });
  expect(scrolls, 'the page has its keys back').toBe(true);
  await choose(picture);
  await cropper.locator('cropper-selection').hover();
  await page.keyboard.press('Delete');
  await expect(cropper.locator('cropper-selection')).toBeVisible();
  await cropper.getByRole('button', { name: 'UPLOAD' }).click();
  const shown = card.locator('.picture');
  await expect(shown).toHaveCSS('background-image', /store/);

  const address = (await shown.evaluate((one) => one.style.backgroundImage)).slice(5, -2);
  const size = await page.evaluate(async (url) => {
    const stored = await createImageBitmap(await (await fetch(url)).blob());
    return [stored.width, stored.height];
  }, address);
  expect(size).toEqual([1200, 1200]);
  const saved = async () =>
    (await controls.requests()).filter(
      ({ method, path }) => method === 'PATCH' && path.includes('profile'),
    );
  expect(await saved()).toEqual([]);

  // Whoever saves at once has it, too.
  await controls.fault({ path: 'apps/members/images/from-temp-url/', delay: 1500 });
  await choose(picture);
  await cropper.getByRole('button', { name: 'UPLOAD' }).click();
  await expect(cropper).toBeHidden();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Profile updated!')).toBeVisible();
  const latest = await shown.evaluate((one) => one.style.backgroundImage);
  expect(latest).not.toContain(address);
  expect(latest).toContain(JSON.parse((await saved())[0]!.body!).app_picture);
});

test('the part that is kept lies on the picture in Arabic, too', async ({ page, demo }) => {
  await signIn(page, demo);
  await page.addInitScript(() =>
    localStorage.setItem('language-demo', JSON.stringify({ $$_: 'ar' })),
  );
  await page.goto('/demo/user/profile');
  const picture = await (await page.request.get('/img/Morrowfield.png')).body();
  const file = { name: 'photo.png', mimeType: 'image/png', buffer: picture };
  await page.locator('main input[type=file]').setInputFiles(file);
  const middle = async (part: string) => {
    const { x, width } = (await page.locator(part).boundingBox())!;
    return Math.round(x + width / 2);
  };
  await expect(page.locator('cropper-selection')).toBeVisible();
  await expect(async () =>
    expect(await middle('cropper-selection')).toBe(await middle('cropper-canvas')),
  ).toPass({ timeout: 5000 });
});

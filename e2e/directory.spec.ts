import { expect, signIn, test } from './fixtures';

test('a list of people that asks for a login comes after it', async ({ page }) => {
  await page.goto('/demo/modules/25');
  await page.getByLabel('Email Address').fill('ann@example.com');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByLabel('Password').fill('demo1234');
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await expect(page).toHaveURL(/modules\/25\/people$/);
  await expect(page.getByRole('link', { name: 'Amélie Fournier' })).toBeVisible();
});

test('the screen stays while a list of people is on its way, and says so', async ({
  page,
  controls,
}) => {
  await page.goto('/demo/modules/29');
  await page.getByRole('button', { name: 'Wifi' }).waitFor();
  await controls.fault({ path: 'apps/demo/modules/24/people/peoples/', delay: 1000 });
  await page.getByRole('button', { name: 'Expand Menu' }).click();
  await page.getByRole('button', { name: 'Speakers' }).click();
  const main = page.locator('main');
  await expect(main).toHaveAttribute('aria-busy', 'true');
  await expect(page.getByRole('button', { name: 'Wifi' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Ann Lee' })).toBeVisible();
  await expect(main).toHaveAttribute('aria-busy', 'false');
});

test('people and companies are found without a network, and again on the way back', async ({
  page,
  demo,
  controls,
}) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await signIn(page, demo);
  await page.goto('/demo/modules/24');
  await expect(page.getByRole('link', { name: 'Ann Lee' })).toBeVisible();
  // The event's other lists arrive behind the first screen.
  await page.waitForLoadState('networkidle');
  await controls.fault({ drop: true });
  const menu = page.getByRole('navigation', { name: 'Menu' });
  const search = page.getByRole('searchbox').last();

  await menu.getByRole('button', { name: 'Everyone' }).click();
  await search.fill('soren lind');
  // The field waits for the end of the typing.
  await expect(page.locator('.tx-people-list-item')).toHaveCount(1);
  await page.getByRole('link', { name: 'Søren Lindqvist' }).click();
  await expect(page.getByRole('heading', { name: 'Søren Lindqvist' })).toBeVisible();
  await page.goBack();
  await expect(search).toHaveValue('soren lind');
  await expect(page.locator('.tx-people-list-item')).toHaveCount(1);

  await menu.getByRole('button', { name: 'Exhibitors' }).click();
  await page.getByLabel('View by').selectOption('Groups');
  await search.fill('pumps');
  await page.getByRole('button', { name: 'Water & energy' }).click();
  await page.getByRole('link', { name: 'Brightwater Pumps' }).click();
  await expect(page.getByRole('heading', { name: 'Brightwater Pumps' })).toBeVisible();
  await page.goBack();
  await page.goBack();
  await expect(page.getByLabel('View by')).toHaveValue('groups');
});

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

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

test('a company’s and a booth’s page are where they were left', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 500 });
  for (const address of ['/demo/company/1', '/demo/infobooth/14']) {
    await page.goto(address);
    const area = page.locator('main .tx-scroll-container');
    await area.evaluate((element) => (element.scrollTop = 120));
    await page.getByRole('button', { name: 'Expand Menu' }).click();
    await page.getByRole('button', { name: 'Speakers' }).click();
    await expect(page).toHaveURL(/people/);
    await page.goBack();
    await expect.poll(() => area.evaluate(({ scrollTop }) => scrollTop)).toBe(120);
  }
});

test('a person’s head shows as a whole above what scrolls', async ({ page }) => {
  await page.goto('/demo/people/5');
  const head = page.locator('tx-person-card-header');
  await expect(head).toContainText('Ann Lee');
  const getHidden = () => head.evaluate((all) => all.scrollHeight - all.clientHeight);
  await expect.poll(getHidden).toBe(0);
});

test('on the way back the list of people shows at once, and the new one follows', async ({
  page,
  controls,
}) => {
  const path = 'apps/demo/modules/24/people/peoples/';
  const person = page.getByRole('link', { name: 'Ann Lee' });
  await page.goto('/demo/modules/24/people');
  await person.click();
  await expect(page).toHaveURL(/people\/5$/);
  await controls.fault({ path, hang: true });
  await page.goBack();
  await expect(person).toBeVisible({ timeout: 2000 });

  await person.click();
  await expect(page).toHaveURL(/people\/5$/);
  await controls.mend();
  await page.route(`**/${path}*`, async (route) => {
    const people = (await (await route.fetch()).json()) as { id: number }[];
    await route.fulfill({ json: people.filter(({ id }) => id !== 5) });
  });
  await page.goBack();
  await expect(page.getByRole('link', { name: 'Fournier' })).toBeVisible();
  await expect(person).toBeHidden();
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
  // A group found by its own name opens whole.
  await search.fill('streets');
  await page.getByRole('button', { name: 'Streets & transport' }).click();
  await expect(page.getByRole('link', { name: 'Tallow Lane Cycles' })).toBeVisible();
  await expect(search).toHaveValue('');
});

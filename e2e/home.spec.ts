import { expect, test } from './fixtures';

test('each tile of the home screen leads where its action says', async ({ page }) => {
  const screens = {
    'Today: The fifteen-year street': /\/session\/11$/,
    Programme: /\/modules\/20\/agenda/,
    'Filter the talks': /\/modules\/20\/agenda/,
    'Ground floor': /\/map\/30/,
    'Ask a question': /\/qanda\/12/,
    'Vote now': /\/live-polling\/3/,
    'Our host: Ngozi': /\/people\/3$/,
    'Brightwater Pumps': /\/company\/1$/,
    'Food and drink': /\/infobooth\/14$/,
    'Your feedback': /\/poll\/9/,
  };
  await page.goto('/demo');
  for (const [name, address] of Object.entries(screens)) {
    await page.getByRole('button', { name, exact: true }).click();
    await expect(page).toHaveURL(address);
    if (name === 'Filter the talks') {
      await expect(page.getByRole('dialog')).toBeVisible();
      await page.goBack();
      await expect(page.getByRole('dialog')).toBeHidden();
    }
    await page.goBack();
  }
  for (const [name, address] of [
    ['Printed programme', /\/documents\/5\/download\/$/],
    ['About the town', /\/pages\/hello\.html$/],
  ] as const) {
    const outside = page.waitForEvent('popup');
    await page.getByRole('button', { name }).click();
    await expect(await outside).toHaveURL(address);
  }
  await page.getByRole('button', { name: 'House rules' }).click();
  const dialog = page.getByRole('dialog', { name: 'Action Popup' });
  await expect(dialog).toContainText('put your chair back');
  await dialog.getByRole('button', { name: 'close' }).click();
  await expect(page.getByText('See you next year!')).toBeVisible();
  await expect(page).toHaveURL(/\/modules\/10\/widget$/);
});

test('a document that is tapped before the list of them has come opens then', async ({
  page,
  controls,
}) => {
  await controls.fault({ path: 'apps/demo/documents/', delay: 2000 });
  await page.goto('/demo');
  const outside = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Printed programme' }).click();
  await expect(await outside).toHaveURL(/\/documents\/5\/download\/$/);
});

test('a tile that an organiser changes changes on the open screen, and none jumps', async ({
  page,
  controls,
}) => {
  await page.addInitScript(() => {
    const shifts: number[] = [];
    Object.assign(window, { shifts });
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries())
        shifts.push((entry as never as { value: number }).value);
    }).observe({ type: 'layout-shift', buffered: true });
  });
  await page.goto('/demo');
  await expect(page.getByRole('button', { name: 'Speakers' })).toBeVisible();
  await page.waitForTimeout(500);
  const shifts = await page.evaluate(() => (window as never as { shifts: number[] }).shifts);
  expect(shifts.reduce((sum, shift) => sum + shift, 0)).toBeLessThan(0.02);
  const list = await page.request.get('/api/apps/demo/widget-cols/?module=10');
  const column = ((await list.json()) as { overlay_text: string }[]).find(
    ({ overlay_text }) => overlay_text === 'Speakers',
  );
  // The page hears of changes once it has joined the event's channel.
  await expect(async () => {
    await controls.publish('demo', 'widgetcolumn.update', { ...column, overlay_text: 'On stage' });
    await expect(page.getByRole('button', { name: 'On stage' })).toBeVisible({ timeout: 1000 });
  }).toPass();
});

test('links in an organiser’s page open in the event, and foreign ones outside', async ({
  page,
}) => {
  for (const [name, address] of [
    ['programme', /\/demo\/modules\/20\/agenda/],
    ['The fifteen-year street', /\/demo\/session\/11$/],
  ] as const) {
    await page.goto('/demo/modules/13');
    await page.getByRole('link', { name, exact: true }).click();
    await expect(page).toHaveURL(address);
  }
  await page.goto('/demo/modules/13');
  for (const [name, address] of [
    ['printed programme', /\/documents\/5\/download\/$/],
    ['host town', /\/pages\/hello\.html$/],
  ] as const) {
    const outside = page.waitForEvent('popup');
    await page.getByRole('link', { name }).click();
    await expect(await outside).toHaveURL(address);
  }
});

test('a link to the first page of the event’s own site opens the event', async ({
  page,
  controls,
}) => {
  await controls.publish('demo', 'app.update', { url_name: 'demo', custom_domains: 'forum.test' });
  const html = '<a href="https://forum.test">Forum</a>';
  await controls.publish('demo', 'htmlmodule.update', { module: 13, html });
  await page.goto('/demo/modules/13');
  await page.getByRole('link', { name: 'Forum' }).click();
  await expect(page).toHaveURL(/\/demo\/modules\/10\/widget$/);
});

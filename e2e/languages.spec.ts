import { expect, signIn, test } from './fixtures';

test('an attendee reads the event in Arabic, also after the next start', async ({
  page,
  demo,
  controls: _,
}) => {
  const asked = new Set<string | undefined>();
  page.on('request', (request) => {
    if (request.url().includes('/sessions/')) asked.add(request.headers()['accept-language']);
  });
  await signIn(page, demo);
  await page.goto('/demo');
  await page.getByRole('button', { name: 'Profile' }).click();
  await page.getByRole('button', { name: 'Change Language' }).click();
  const choice = page.getByLabel('Select Language');
  await expect(choice.locator('option:checked')).toHaveText('English');
  await choice.selectOption('العربية');
  asked.clear();
  await page.getByRole('button', { name: 'Select', exact: true }).click();
  await expect(page.getByText('App Language Changed')).toBeVisible();
  expect([...asked]).toEqual(['ar']);
  await expect(page).toHaveURL(/modules/);

  for (const start of ['this', 'the next']) {
    if (start === 'the next') await page.reload();
    await expect(page.locator('html')).toHaveAttribute('lang', 'ar');
    await expect(page.locator('tx-app-layout-body')).toHaveCSS('direction', 'rtl');
  }
});

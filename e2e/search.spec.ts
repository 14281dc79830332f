import { expectAccessible } from './accessibility';
import { expect, test } from './fixtures';

test('an attendee finds a session, and comes back to what they had searched for', async ({
  page,
}) => {
  await page.goto('/demo');
  await page.getByRole('button', { name: 'Expand Menu' }).click();
  await page.getByRole('searchbox').fill('street');
  await page.keyboard.press('Enter');

  const results = page.locator('tx-search-results');
  const found = results.getByRole('button', { name: /^The fifteen-year street/ });
  await expect(found).toBeVisible();
  await expectAccessible(page);

  await results.getByRole('searchbox').fill('no such thing');
  await page.keyboard.press('Enter');
  await expect(results.getByRole('status')).toHaveText(/can't find any results/);

  await results.getByRole('searchbox').fill('fifteen');
  await page.keyboard.press('Enter');
  await found.click();
  await expect(results).toBeHidden();
  await page.getByRole('banner').getByRole('button', { name: 'Back' }).click();
  await expect(results.getByRole('searchbox')).toHaveValue('fifteen');
  await expect(found).toBeVisible();
});

import { expectAccessible } from './accessibility';
import { expect, test } from './fixtures';

test('an attendee finds a session, and comes back to what they had searched for', async ({
  page,
}) => {
  await page.goto('/demo');
  const searchInMenu = async (text: string) => {
    await page.getByRole('button', { name: 'Expand Menu' }).click();
    await page.locator('tx-sidebar-left').getByRole('searchbox').fill(text);
    await page.keyboard.press('Enter');
  };
  await searchInMenu('street');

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
  const back = page.getByRole('banner').getByRole('button', { name: 'Back' });
  await back.click();
  await expect(results.getByRole('searchbox')).toHaveValue('fifteen');
  await expect(found).toBeVisible();

  await searchInMenu('rain gauge');
  await results.getByRole('button', { name: /^Build a rain gauge/ }).click();
  await expect(results).toBeHidden();
  await back.click();
  await expect(results.getByRole('searchbox')).toHaveValue('rain gauge');
});

import { expect, signIn, test } from './fixtures';

test('a found code gives points once, and leads the player back to the game', async ({
  page,
  demo,
}) => {
  await signIn(page, demo, 'ben');
  await page.goto('/demo/modules/35');
  await page.getByText('Model railway').click();
  const field = page.locator('tx-challenge-enter-code input');
  await field.fill('nowhere');
  await field.press('Enter');
  await expect(page.getByRole('heading', { name: 'Try again' })).toBeVisible();
  expect(await page.locator('.tx-toast').count(), 'said once').toBe(0);
  await page.getByRole('button', { name: 'Try again' }).click();
  await field.fill(' Mill HALT ');
  await field.press('Enter');
  await expect(page.getByRole('heading', { name: 'Congratulations!' })).toBeVisible();
  await expect(page).toHaveURL(/gamification\/incomplete/);
  // Of six, one is hidden and one closed.
  await expect(page.getByText('1/4')).toBeVisible();
  await expect(page.getByText('Model railway')).toBeHidden();
  await page.getByText('Enter Code').filter({ visible: true }).click();
  await page.getByLabel('Enter answer/code').fill('mill halt');
  await page.getByLabel('Enter answer/code').press('Enter');
  await expect(page.getByText('mill halt: Complete')).toBeVisible();
  // "Back" leads to the game, not to the next screen once more.
  await page.getByText('Enter Code').filter({ visible: true }).click();
  await page.getByLabel('Enter answer/code').fill('nowhere');
  await page.getByLabel('Enter answer/code').press('Enter');
  await expect(page.getByRole('heading', { name: 'Try again' })).toBeVisible();
  await page.getByRole('button', { name: 'Expand Menu' }).click();
  await page.getByRole('navigation').getByRole('button', { name: 'Programme' }).click();
  await expect(page).toHaveURL(/agenda/);
  await page.goBack();
  await expect(page).toHaveURL(/gamification/);
  // What somebody else completes is theirs, and moves the leaderboard of all.
  await page.getByRole('button', { name: 'Leaderboard' }).click();
  await expect(page.locator('.place').first()).toContainText('Ben Osei');
});

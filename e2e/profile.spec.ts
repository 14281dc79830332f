import { expect, signIn, test } from './fixtures';

test('what an attendee changes in the profile is there at the next visit, beside what another device has changed', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/user/profile');
  const name = page.getByLabel('First Name');
  const website = page.getByLabel('Website');
  const save = page.getByRole('button', { name: 'Save' });
  await expect(name).toHaveValue('Ann');
  await name.fill('Anna');
  await website.fill('example.com');
  await save.click();
  await expect(page.getByText('URL Must start with http/https')).toBeVisible();
  await expect(website, 'the first fault').toBeFocused();
  await website.fill('https://example.com');
  await page.getByLabel('Instagram').fill('anna.lee');
  await page.getByLabel('Twitter').fill('');
  await controls.publish('demo', 'people.update', { id: 5, company: 'Another device Ltd' });
  await controls.fault({ method: 'PATCH', delay: 1000 });
  await save.click();
  // What is typed now would be neither sent nor kept.
  await expect(page.locator('.cards')).toHaveAttribute('inert');
  await expect(page.getByText('Profile updated!')).toBeVisible();
  await expect(page.locator('.cards')).not.toHaveAttribute('inert');

  await page.reload();
  await expect(name).toHaveValue('Anna');
  await expect(page.getByLabel('Company')).toHaveValue('Another device Ltd');
  await expect(website).toHaveValue('https://example.com');
  await expect(page.getByLabel('Instagram')).toHaveValue('anna.lee');
  await expect(page.getByLabel('Twitter')).toHaveValue('');
});

test('personal data are deleted only after a warning, and the attendee is signed out', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo, 'ben');
  await page.goto('/demo/user/profile');
  await page.getByRole('button', { name: 'REQUEST' }).click();
  await page.getByRole('textbox', { name: 'Password' }).fill('wrong');
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('Your password was incorrect.')).toBeVisible();
  expect(await page.locator('.tx-toast.fail').count(), 'said once').toBe(0);
  await page.getByRole('button', { name: 'OK' }).click();

  for (const choice of ['CANCEL', 'OK']) {
    await page.getByRole('button', { name: 'DELETE' }).click();
    await expect(page.getByRole('dialog')).toContainText('WARNING');
    await page.getByRole('button', { name: choice }).click();
  }
  await expect(page.getByText('Your data will be deleted after 24 hours.')).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('tx-token'))).toBeNull();
  const sent = (await controls.requests()).map(({ path }) => path);
  expect(sent.filter((path) => path.includes('forget-me'))).toHaveLength(1);
});

import { expect, signIn, test } from './fixtures';

test('a note keeps what is written while its pictures are saved, until it is deleted', async ({
  page,
  demo,
  controls,
}) => {
  // Who is not signed in does that first.
  await page.goto('/demo/user/notes');
  await expect(page.getByLabel('Email Address')).toBeVisible();
  await signIn(page, demo);
  await page.goto('/demo/user/notes');
  await page.getByRole('button', { name: 'Add Notes' }).click();
  const title = page.getByLabel('Note title');
  const text = page.getByLabel('Note content');
  await expect(title).toHaveValue('General Note');

  await controls.fault({ method: 'PATCH', path: 'apps/demo/users/*', delay: 1500, times: 1 });
  const buffer = await (await page.request.get('/img/Morrowfield.png')).body();
  const files = ['one', 'two'].map((name) => ({ name, mimeType: 'image/png', buffer }));
  await page.locator('tx-note-images input').setInputFiles(files);
  await title.fill('The tower');
  await text.fill('Ask for the key.');
  await expect(page.getByText('Uploaded')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Image Viewer' })).toHaveCount(2);
  await expect(text).toHaveValue('Ask for the key.');
  await page.getByRole('button', { name: 'Save' }).click();

  const notes = page.locator('tx-notes-list-item');
  await expect(notes).toHaveCount(4);
  await page.getByRole('button', { name: 'Delete Notes' }).click();
  await notes.filter({ hasText: 'The tower' }).getByRole('checkbox').click();
  await page.getByRole('button', { name: 'Delete Selected' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(notes).toHaveCount(3);
});

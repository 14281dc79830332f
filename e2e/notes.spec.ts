import type { Page } from '@playwright/test';
import type { Demo } from '../demo/server';
import { alertsRead, expect, signIn, test } from './fixtures';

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

async function openNote(page: Page, demo: Demo) {
  await signIn(page, demo);
  await page.goto('/demo/user/notes');
  await noteIn(page).click();
  await expect(textOf(page)).toHaveValue(BEFORE);
}
const BEFORE = 'For the collection.';
const noteIn = (page: Page) => page.getByRole('button', { name: 'Nice benches' });
const textOf = (page: Page) => page.getByLabel('Note content');

test('a press on "Save" has one answer, though leaving the field for it could not save', async ({
  page,
  demo,
  controls,
}) => {
  await openNote(page, demo);
  await controls.fault({ method: 'PATCH', path: 'apps/demo/users/*', status: 500, times: 1 });
  await textOf(page).fill('Written in a hurry');
  await page.getByRole('button', { name: 'Save' }).click({ delay: 200 });
  await expect(page.getByText('Note has been saved')).toBeVisible();
  expect(await page.locator('.tx-toast').allTextContents()).toEqual(['Note has been saved']);
});

test('a note that two devices write into has both texts, though one had no network', async ({
  page: phone,
  browser,
  demo,
}) => {
  const laptop = await browser.newPage({ baseURL: demo.url, storageState: alertsRead(demo.url) });
  await openNote(phone, demo);
  await openNote(laptop, demo);
  await phone.context().setOffline(true);
  await textOf(phone).fill(`${BEFORE}\nFrom the phone`);
  await phone.goBack();
  await expect(noteIn(phone)).toContainText('problem saving the note');

  await textOf(laptop).fill(`${BEFORE}\nFrom the laptop`);
  await laptop.goBack();
  await laptop.reload();
  await noteIn(laptop).click();
  await expect(textOf(laptop)).toHaveValue(`${BEFORE}\nFrom the laptop`);

  await phone.context().setOffline(false);
  const both = `${BEFORE}\nFrom the laptop\nFrom the phone`;
  await expect(textOf(laptop)).toHaveValue(both);
  await expect(noteIn(phone)).not.toContainText('problem saving the note');
  await noteIn(phone).click();
  await expect(textOf(phone)).toHaveValue(both);
});

test('what could not be saved of a note is neither missing in the mail nor lost by signing out', async ({
  page,
  demo,
  controls,
}) => {
  const mail = page.getByRole('button', { name: 'Export Notes' });
  const signOut = async () => {
    await page.getByRole('button', { name: 'Profile' }).click();
    await page.getByRole('button', { name: 'Logout' }).click();
  };
  await openNote(page, demo);
  await page.context().setOffline(true);
  await textOf(page).fill('Written on the way');
  await signOut();
  await page.getByRole('dialog', { name: 'Logout' }).getByText('CANCEL').click();
  await expect(textOf(page)).toHaveValue('Written on the way');
  await page.goBack();
  await mail.click();
  await expect(page.getByText('check your connection')).toBeVisible();

  await page.context().setOffline(false);
  await mail.click();
  await expect(page.getByText('An email containing your notes')).toBeVisible();
  await noteIn(page).click();
  await textOf(page).fill('Written last');
  await signOut();
  await expect(textOf(page)).toBeHidden();
  const sent = (await controls.requests()).filter(({ path }) => /notes\/(81|export)/.test(path));
  const written = sent.flatMap(({ method, path, body }) => {
    if (path.includes('export')) return ['mailed'];
    return method === 'PATCH' ? [(JSON.parse(body!) as { body: string }).body] : [];
  });
  expect(written).toEqual(['Written on the way', 'mailed', 'Written last']);
});

import type { Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures';

const press = (page: Page, name: string) => page.getByRole('button', { name }).first().click();

for (const [name, path, open, reopen] of [
  ['Note content', 'note?noteId=81'],
  ['Message', 'chat/40'],
  ["What's on your mind?", 'modules/36'],
  ['Add a comment', 'modules/36', 'Comment', 'Comment'],
  ['Type a question', 'qanda/13', 'Ask A Question'],
  ['First Name', 'user/profile'],
  ['Instagram', 'user/profile'],
  ['Diet', 'user/profile'],
] as [name: string, path: string, open?: string, reopen?: string][]) {
  test(`what is typed into "${name}" is there after a reload`, async ({ page, demo }) => {
    const field = page.getByLabel(name).first();
    await signIn(page, demo);
    await page.goto(`/demo/${path}`);
    if (open) await press(page, open);
    await field.fill('Half a sentence');
    await page.reload();
    if (reopen) await press(page, reopen);
    await expect(field).toHaveValue('Half a sentence');
  });
}

test('a message on its way is typed until the server answers', async ({ page, demo, controls }) => {
  const field = page.getByLabel('Message');
  await signIn(page, demo);
  await page.goto('/demo/chat/40');
  await field.fill('On its way');
  await controls.fault({ method: 'POST', path: 'apps/demo/chats/40/messages/', hang: true });
  await press(page, 'Send');
  await expect(field).toHaveValue('');
  await page.reload();
  await expect(field).toHaveValue('On its way');
  await controls.mend();
  await press(page, 'Send');
  await expect(page.locator('tx-chat-message', { hasText: 'On its way' })).toBeVisible();
  await page.reload();
  await expect(page.locator('tx-chat-message', { hasText: 'On its way' })).toBeVisible();
  await expect(field).toHaveValue('');
});

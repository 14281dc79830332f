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
  test(`what is typed into "${name}" of ${path} is there after a reload`, async ({
    page,
    demo,
  }) => {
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

test('a survey goes on after a reload, also for who has signed in meanwhile', async ({
  page,
  demo,
}) => {
  await page.goto('/demo/modules/32');
  await press(page, 'How is the forum');
  await page.getByLabel('The people').check();
  await signIn(page, demo);
  await page.reload();
  await expect(page.getByLabel('The people')).toBeChecked();
});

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

test('what is typed is for its user alone, until they sign out', async ({ page, demo }) => {
  const mind = page.getByLabel("What's on your mind?");
  const open = async (user: string) => {
    await signIn(page, demo, user);
    await page.goto('/demo/modules/36');
    await expect(page.getByText('Standing room only')).toBeVisible();
  };
  await open('ann');
  await mind.fill('Half a sentence');
  await open('ben');
  await expect(mind).toHaveValue('');
  await open('ann');
  await expect(mind).toHaveValue('Half a sentence');

  const other = await page.context().newPage();
  await other.goto('/demo/modules/36');
  const there = other.getByLabel("What's on your mind?");
  await expect(there).toHaveValue('Half a sentence');
  await page.getByRole('button', { name: 'Profile' }).click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await expect(mind).toBeHidden();
  await expect(there).toBeHidden();
  await open('ann');
  await expect(mind).toHaveValue('');
});

test('no keyboard changes codes, addresses and names of accounts', async ({ page, demo }) => {
  const expectKept = async (...names: string[]) => {
    for (const name of names)
      await expect(page.locator(`input[name=${name}]`)).toHaveAttribute('autocorrect', 'off');
  };
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.goto('/workshop');
  await expectKept('passcode');
  await page.goto('/members');
  await expectKept('email');
  await signIn(page, demo);
  await page.goto('/demo/user/profile');
  await expectKept('website', 'instagram');
  await page.goto('/demo/challenge/5');
  await expectKept('answer', 'code');
  await page.goto('/demo/modules/35');
  await press(page, 'Enter Code');
  await expectKept('code');
});

import type { Browser, Page } from '@playwright/test';
import type { Demo } from '../demo/server';
import { expect, keep, signIn, test } from './fixtures';

/** Somebody else in the hall, on a phone of their own. */
async function join(browser: Browser, demo: Demo, user?: string): Promise<Page> {
  const page = await (await browser.newContext({ baseURL: demo.url })).newPage();
  if (user) await signIn(page, demo, user);
  return page;
}

const question = (page: Page, text: string) =>
  page.locator('.tx-question').filter({ hasText: text });
const thumb = (page: Page, text: string) => page.getByRole('button', { name: `Like: ${text}` });
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a question is asked, let through, voted up by others and answered', async ({
  page,
  browser,
  demo,
  controls,
}) => {
  const TEXT = 'Does it wait for dogs?';
  await signIn(page, demo);
  await page.goto('/demo/qanda/13');
  const ben = await join(browser, demo, 'ben');
  const visitor = await join(browser, demo);
  for (const other of [ben, visitor]) {
    await other.goto('/demo/qanda/13');
    await expect(question(other, 'wheelchair')).toBeVisible();
  }
  await button(page, 'Ask A Question').click();
  await page.getByLabel('Type a question').fill(TEXT);
  await button(page, 'Submit').click();
  await expect(question(page, TEXT)).toContainText('pending moderation');
  await expect(thumb(page, TEXT)).toBeDisabled();

  const list = await page.request.get('/api/apps/demo/qanda-questions/');
  const asked = ((await list.json()) as { text: string }[]).find(({ text }) => text === TEXT)!;
  const moderate = (marks: object) =>
    controls.publish('demo', 'qandaquestion.update', { ...asked, ...marks });
  // The pages hear of it once they have joined the event's channel.
  await expect(async () => {
    await moderate({ is_visible: true });
    for (const each of [page, ben, visitor]) {
      await expect(question(each, TEXT)).toBeVisible({ timeout: 1000 });
    }
  }).toPass();
  await thumb(ben, TEXT).dblclick();
  await thumb(visitor, TEXT).click();
  for (const each of [page, ben, visitor]) {
    await expect(question(each, TEXT).locator('strong')).toHaveText('2');
  }
  await moderate({ is_visible: true, answered: true });
  for (const each of [page, ben, visitor]) await expect(question(each, TEXT)).toBeHidden();
  await ben.context().close();
  await visitor.context().close();
});

test('“back” closes a question that was begun, and it waits behind its button', async ({
  page,
}) => {
  const field = page.getByLabel('Type a question');
  const asked = question(page, 'fire brigade');
  await page.goto('/demo/modules/31');
  await page.getByRole('button', { name: 'The fifteen-year street' }).click();
  await button(page, 'Ask A Question').click();
  await expect(field).toBeFocused();
  await field.fill('Half a sentence');
  await page.goBack();
  await expect(field).toBeHidden();
  await page.reload();
  await expect(asked).toBeInViewport();
  await expect(field).toBeHidden();
  await button(page, 'Ask A Question').click();
  await expect(field).toHaveValue('Half a sentence');
  await button(page, 'Submit').click();
  await expect(page.getByText('Your question has been submitted')).toBeVisible();
  await expect(button(page, 'Ask A Question')).toBeFocused();
  await page.goBack();
  await expect(page).toHaveURL(/modules\/31/);
});

test('a survey bears a lost network, and leads to its end', async ({ page, context, demo }) => {
  await signIn(page, demo);
  await page.goto('/demo/modules/32');
  await button(page, 'How is the forum so far? 0/4').click();
  await page.getByLabel('The people').check();
  await expect(page.getByText('1 of 5')).toBeVisible();
  await context.setOffline(true);
  await button(page, 'Submit').click();
  await expect(page.locator('.tx-toast', { hasText: 'check your connection' })).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByLabel('The people')).toBeChecked();
  await button(page, 'Submit').click();

  await expect(page.getByRole('heading', { name: 'How far along' })).toBeFocused();
  // One tap on the scale answers, at its lowest value too.
  const scale = page.getByRole('slider');
  await scale.tap({ position: { x: 3, y: 20 } });
  await expect(page.locator('output')).toHaveText('0');
  await button(page, 'Submit').click();
  const dialog = page.getByRole('dialog', { name: 'Action Popup' });
  await expect(dialog).toContainText('A good reason');
  await dialog.getByRole('button').click();
  await button(page, 'Continue').click();
  await button(page, 'Continue').click();
  await page.getByLabel('Enter your answer').fill('More soup');
  await button(page, 'Submit').click();
  const thanks = page.getByText('We read every answer tonight');
  await expect(thanks).toBeVisible();
  // "Back" leads past the survey, which would begin anew.
  const list = button(page, 'How is the forum so far? 3/4');
  await page.goBack();
  await expect(list).toBeVisible();
  await page.goForward();
  await expect(thanks).toBeVisible();
  await button(page, 'Continue').click();
  await expect(list).toBeVisible();
});

test("a session's feedback is about that session after a reload, too, and no other survey is", async ({
  page,
  controls,
}) => {
  const soup = page.getByLabel('The soup');
  await controls.publish('demo', 'action.update', { id: 42, action: 'OPEN_SURVEY', value: '10' });
  await page.goto('/demo/session/11');
  await button(page, 'Feedback').click();
  await soup.check();
  await page.reload();
  await expect(soup).toBeChecked();
  await button(page, 'Submit').click();
  await expect(page).toHaveURL(/poll\/10$/);
  const { body } = (await controls.requests()).find(({ path }) => path.endsWith('/submit/'))!;
  expect(JSON.parse(body!)).toMatchObject({ object_id: 11, content_type: 'session' });
});

test('the next one at a shared device begins anew, "back" and a reload go on', async ({
  page,
  demo,
}) => {
  const people = page.getByLabel('The people');
  const open = () => button(page, 'How is the forum so far? 0/4').click();
  await page.goto('/demo/modules/32');
  await open();
  await people.check();
  await button(page, 'Expand Menu').click();
  await button(page, 'Help').click();
  await expect(people).toBeHidden();
  for (const goOn of ['goBack', 'reload'] as const) {
    await page[goOn]();
    await expect(people).toBeChecked();
  }
  await page.goBack();
  await open();
  await expect(page.getByText('1 of 5')).toBeVisible();
  await expect(people).not.toBeChecked();
  await people.check();
  await page.goBack();

  const council = page.getByLabel('The council');
  for (let visit = 0; visit < 2; visit++) {
    await button(page, 'Expand Menu').click();
    await button(page, 'Live poll').click();
    await expect(council).not.toBeChecked();
    await council.check();
    await button(page, 'Expand Menu').click();
    await button(page, 'Help').click();
    await expect(council).toBeHidden();
  }
  await page.goBack();
  await expect(council).toBeChecked();

  await signIn(page, demo);
  await page.goto('/demo/modules/32');
  await open();
  await expect(people).not.toBeChecked();
});

test("an Arabic survey's scale begins where its lowest value is named", async ({ page }) => {
  await keep(page, 'language-demo', '{"$$_":"ar"}');
  await page.goto('/demo/poll/9');
  await page.getByLabel('The people').check();
  await button(page, 'ارسال').click();
  const scale = page.getByRole('slider');
  const { x, width } = (await scale.boundingBox())!;
  const lowest = (await page.getByText('An idea').boundingBox())!;
  expect(lowest.x).toBeGreaterThan(x + width / 2);
  await scale.tap({ position: { x: width - 3, y: 20 } });
  await expect(page.locator('output')).toHaveText('0');
});

test("a survey's thanks can be read before its last answer leads elsewhere", async ({ page }) => {
  await page.goto('/demo/modules/32');
  await button(page, 'Your evening 0/2').click();
  await button(page, 'Continue').click();
  await page.getByLabel('Only for the pudding').check();
  await button(page, 'Submit').click();
  await page.getByLabel('Enter your answer').fill('Any slow one');
  await button(page, 'Submit').click();
  await expect(page.getByText('See you at the dinner')).toBeVisible();
  await button(page, 'Continue').click();
  await expect(page).toHaveURL(/infobooth\/14$/);
  await page.goBack();
  await expect(page.getByRole('button', { name: /^Your evening/ })).toBeVisible();
});

test('a live poll follows the presenter, and "back" gets out of it', async ({ page, controls }) => {
  const present = (state: object) =>
    controls.publish('demo', 'livepollgroup.update', { id: 3, can_answer: true, ...state });
  await page.goto('/demo');
  await page.getByRole('button', { name: 'Expand Menu' }).click();
  await button(page, 'Live poll').click();
  await expect(page.getByRole('heading', { name: 'Who should dig first?' })).toBeVisible();
  await page.getByLabel('The council').check();
  await button(page, 'Submit').click();
  await expect(page.getByText('Response submitted!')).toBeVisible();
  await expect(page.getByText('Survey Answered')).toBeVisible();
  await page.getByLabel('The water company').check();
  await expect(button(page, 'Submit')).toBeVisible();

  const field = page.getByLabel('Enter your answer');
  await expect(async () => {
    await present({ content_type: 'poll', object_id: 32 });
    await expect(field).toBeVisible({ timeout: 1000 });
  }).toPass();
  await field.fill('Long, wet, loved');
  await present({ content_type: 'poll', object_id: 32, can_answer: false });
  await expect(page.getByText('Closed')).toBeVisible();
  await present({ content_type: 'pollintermission', object_id: 3 });
  await expect(page.getByText('Eyes to the stage')).toBeVisible();
  await present({ content_type: 'poll', object_id: 32 });
  await expect(field).toHaveValue('Long, wet, loved');
  await page.goBack();
  await expect(page).toHaveURL(/\/modules\/10\/widget$/);
});

import type { Page } from '@playwright/test';
import { expect, loginOf, signIn, test } from './fixtures';

/** The server takes the next such request; its answer is lost. Gives whether it was. */
async function loseAnswer(page: Page, path: string) {
  let isLost = false;
  const isAsked = ({ pathname }: URL) => pathname === `/api/apps/demo/${path}`;
  await page.route(isAsked, async (route) => {
    if (isLost || route.request().method() !== 'POST') return route.fallback();
    isLost = true;
    await route.fetch();
    return route.abort();
  });
  return () => isLost;
}

test('what was stored counts as sent, though its answer was lost', async ({ page, demo }) => {
  const failure = page.locator('.tx-toast', { hasText: 'check your connection' });
  await signIn(page, demo);
  for (const [path, endpoint, open, name, send, row] of [
    ['chat/40', 'chats/40/messages/', '', 'Message', 'Send', 'tx-chat-message'],
    ['modules/36', 'feedposts/', '', "What's on your mind?", 'Submit', 'tx-feed-post'],
    ['post/100', 'feedpostcomments/', '', 'Add a comment', 'Submit', 'tx-feed-post-comment'],
    ['qanda/13', 'qanda-questions/', 'Ask A Question', 'Type a question', 'Submit', 'tx-qanda li'],
  ] as const) {
    const field = page.getByLabel(name).first();
    await page.goto(`/demo/${path}`);
    if (open) await page.getByRole('button', { name: open }).click();
    await field.fill('Only once');
    const hasLost = await loseAnswer(page, endpoint);
    await page.getByRole('button', { name: send }).first().click();
    await expect(page.locator(row, { hasText: 'Only once' })).toHaveCount(1);
    // The form for a question closes.
    if (!open) await expect(field).toHaveValue('');
    expect(await failure.count()).toBe(0);
    expect(hasLost()).toBe(true);
  }

  await page.goto('/demo/people/9');
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  await press(/^Meet$/);
  await page.locator('.day').last().click();
  await press('14:00');
  await page.getByLabel('Meeting title').fill('Only once');
  await press('Next');
  const hasLost = await loseAnswer(page, 'meetings/create/');
  await press('Send Request');
  await expect(page.getByRole('button', { name: 'Only once' })).toHaveCount(1);
  expect(await failure.count()).toBe(0);
  expect(hasLost()).toBe(true);
});

test('a post whose network stays away is looked for before it goes out again', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/modules/36');
  const mind = page.getByLabel("What's on your mind?");
  const submit = page.getByRole('button', { name: 'Submit' }).first();
  await expect(page.getByText('Standing room only')).toBeVisible();
  await mind.fill('Only once');
  await loseAnswer(page, 'feedposts/');
  await controls.fault({ path: 'apps/demo/feedposts/table/', drop: true });
  for (let i = 0; i < 2; i++) {
    await submit.click();
    await expect(page.locator('.tx-toast', { hasText: 'check your connection' })).toBeVisible();
    await expect(mind).toHaveValue('Only once');
    await page.reload();
  }
  await controls.mend();
  await page.reload();
  await expect(page.locator('tx-feed-post', { hasText: 'Only once' })).toHaveCount(1);
  await expect(mind).toHaveValue('');
  const sent = (await controls.requests()).filter(
    ({ method, path }) => method === 'POST' && path.endsWith('feedposts/'),
  );
  expect(sent).toHaveLength(1);
});

test('a post counts as sent, though its writer has left when the answer gets lost', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/modules/36');
  await page.getByLabel("What's on your mind?").fill('Only once');
  await controls.fault({ method: 'POST', path: 'apps/demo/feedposts/', delay: 1000 });
  const hasLost = await loseAnswer(page, 'feedposts/');
  await page.getByRole('button', { name: 'Submit' }).first().click();
  await page.getByRole('button', { name: 'Alerts' }).click();
  await expect(page).toHaveURL(/alerts/);
  await page.waitForResponse(/feedposts\/table/);
  expect(hasLost()).toBe(true);
  await page.goBack();
  await expect(page.locator('tx-feed-post', { hasText: 'Only once' })).toHaveCount(1);
  expect(await page.locator('.tx-toast').count()).toBe(0);
});

test('an answer counts once, though the reply was lost', async ({ page, demo, controls }) => {
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  await signIn(page, demo);
  for (const [path, survey, option, next] of [
    ['modules/32', /^How is the forum/, 'The people', page.getByRole('slider')],
    ['live-polling/3', undefined, 'The council', page.getByText('Survey Answered')],
  ] as const) {
    await page.goto(`/demo/${path}`);
    if (survey) await press(survey);
    await page.getByLabel(option).check();
    const hasLost = await loseAnswer(page, 'pollresponses/submit/');
    await press('Submit');
    await expect(next).toBeVisible();
    expect(await page.locator('.tx-toast', { hasText: 'check your connection' }).count()).toBe(0);
    expect(hasLost()).toBe(true);
  }
  const sent = (await controls.requests()).filter(({ path }) => path.endsWith('/submit/'));
  expect(sent).toHaveLength(2);
});

test('an answer that never arrived is told as lost, though one from another device is there', async ({
  page,
  demo,
  controls,
}) => {
  const submit = 'apps/demo/pollresponses/submit/';
  const { token } = JSON.parse(await loginOf(demo, 'ann', 'demo')) as { token: string };
  await page.request.post(`/api/${submit}`, {
    headers: { authorization: `Token ${token}` },
    data: { poll: 7, response: [12], response_type: 'asd' },
  });
  await signIn(page, demo);
  // Whoever answers at once does so before the list of those that are there has come.
  await controls.fault({ method: 'GET', path: 'apps/demo/pollresponses/', delay: 2000 });
  await controls.fault({ method: 'POST', path: submit, drop: true });
  await page.goto('/demo/poll/9');
  await page.getByLabel('The people').check();
  const send = page.getByRole('button', { name: 'Submit' });
  await send.click();
  await expect(page.locator('.tx-toast', { hasText: 'check your connection' })).toBeVisible();
  await expect(page.getByLabel('The people')).toBeChecked();
  await controls.mend();
  await send.click();
  await expect(page.getByText('2 of 5')).toBeVisible();
});

test('an answer that one comes back to has been sent, and counts once', async ({
  page,
  demo,
  controls,
}) => {
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  const open = async (module: string) => {
    await press('Expand Menu');
    await page.getByRole('button', { name: module, exact: true }).click();
  };
  await signIn(page, demo);
  await page.goto('/demo');
  await open('Live poll');
  await page.getByLabel('The council').check();
  await press('Submit');
  await expect(page.getByText('Survey Answered')).toBeVisible();
  await open('Feedback');
  await press(/^How is the forum/);
  await page.getByLabel('The people').check();
  // It arrives when the attendee has left.
  await controls.fault({ method: 'POST', path: 'apps/demo/pollresponses/submit/', delay: 1000 });
  await press('Submit');
  await open('Live poll');
  await expect(page.getByText('Survey Answered')).toBeVisible();
  await expect(page.getByLabel('The council')).not.toBeChecked();
  await open('Feedback');
  await press(/^How is the forum/);
  await expect(page.getByText('2 of 5')).toBeVisible();
  const sent = (await controls.requests()).filter(({ path }) => path.endsWith('/submit/'));
  expect(sent).toHaveLength(2);
});

test('a new note is made once, though the answer was lost', async ({ page, demo }) => {
  await signIn(page, demo);
  await page.goto('/demo/user/notes');
  const notes = page.locator('tx-notes-list-item');
  await expect(notes).toHaveCount(3);
  const hasLost = await loseAnswer(page, 'users/ann/notes/');
  await page.getByRole('button', { name: 'Add Notes' }).click();
  await expect(page.getByLabel('Note title')).toHaveValue('General Note');
  expect(hasLost()).toBe(true);
  await page.goBack();
  await expect(notes).toHaveCount(4);
});

test('a profile’s new link and field are stored once, though their answers were lost', async ({
  page,
  demo,
}) => {
  const save = page.getByRole('button', { name: 'Save' });
  await signIn(page, demo, 'ben');
  await page.goto('/demo/user/profile');
  await page.getByLabel('Snapchat').fill('ben.osei');
  await page.getByLabel('My work').fill('https://example.org/ben');
  const losses = [
    await loseAnswer(page, 'social-info/'),
    await loseAnswer(page, 'custom-fields/f-3/values/'),
  ];
  await save.click();
  await expect(page.locator('.tx-toast.fail')).toHaveText([/check your connection/]);
  expect(losses.map((hasLost) => hasLost())).toEqual([true, true]);
  await save.click();
  await expect(page.getByText('Profile updated')).toBeVisible();
  for (const list of ['social-info', 'custom-values']) {
    const stored = await (await page.request.get(`/api/apps/demo/${list}/`)).text();
    expect(stored.match(/ben\.osei|org\/ben/g), list).toHaveLength(1);
  }
});

test('a found code whose answer was lost counts here, and on the other device', async ({
  context,
  page,
  demo,
}) => {
  const other = await context.newPage();
  for (const device of [page, other]) await signIn(device, demo, 'ben');
  await other.goto('/demo/modules/35');
  const standing = other.locator('.standing');
  await expect(standing).toContainText('0/4 Points 75');

  await page.goto('/demo/challenge/3');
  const hasLost = await loseAnswer(page, 'challenges/3/code/');
  await page.locator('tx-challenge-enter-code input').fill('mill halt');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Complete Challenge', { exact: true })).toBeVisible();
  expect(hasLost()).toBe(true);

  await other.getByText('Enter Code').filter({ visible: true }).click();
  await other.getByLabel('Enter answer/code').fill('mill halt');
  await other.keyboard.press('Enter');
  await expect(standing).toContainText('1/4 Points 95');
});

test('what the event’s channel has told of meanwhile is no failure', async ({ page, demo }) => {
  const press = (name: string | RegExp) => page.getByRole('button', { name }).first().click();
  await signIn(page, demo);
  for (const [path, endpoint, tap, done] of [
    [
      'qanda/12',
      'qanda-questions/14/vote/',
      () => press(/fire brigade/),
      page.getByRole('button', { name: /fire brigade/, pressed: true }),
    ],
    [
      'post/98',
      'feedposts/98/like/',
      () => press('Like'),
      page.getByRole('button', { name: 'Unlike' }),
    ],
    [
      'meetings/detail/50',
      'meetings/50/accept/',
      () => press(/^accept$/i),
      page.getByText('You have accepted'),
    ],
    [
      'meetings/detail/54',
      'meetings/54/cancel/',
      async () => {
        await press(/^cancel$/i);
        await press('Yes');
      },
      page.getByText('This meeting has been cancelled'),
    ],
  ] as const) {
    await page.goto(`/demo/${path}`);
    await page.waitForLoadState('networkidle');
    const hasLost = await loseAnswer(page, endpoint);
    await tap();
    await expect(done).toBeVisible();
    await expect.poll(hasLost).toBe(true);
    await page.waitForTimeout(300);
    // Not by waiting: a toast goes by itself.
    expect(await page.locator('.tx-toast.fail').count(), endpoint).toBe(0);
  }
});

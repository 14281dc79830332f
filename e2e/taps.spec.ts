import type { Locator, Page } from '@playwright/test';
import { expect, saveData, signIn, test } from './fixtures';

interface Tap {
  path: string;
  user?: string;
  /** What is typed first, and has to stay until it has got through. */
  typed?: readonly [label: string | RegExp, text: string];
  before?(page: Page): Promise<unknown>;
  tap(page: Page): Promise<unknown>;
  /** What shows once it has got through. */
  done(page: Page): Locator;
  /** What it asks for, where it sends nothing. */
  reads?: string;
  /** A refusal is the answer to it, which its screen shows. */
  isJudged?: true;
}

const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).first();
const press = (name: string | RegExp) => (page: Page) => button(page, name).click();
const agree =
  (name: string | RegExp, answer = 'OK') =>
  async (page: Page) => {
    await button(page, name).click();
    await page.getByRole('dialog').getByRole('button', { name: answer }).click();
  };
const success = (page: Page) => page.locator('.tx-toast.success');
const text = (wanted: string | RegExp) => (page: Page) => page.getByText(wanted).first();
const named = (email: string) => async (page: Page) => {
  await page.getByLabel('Email Address').fill(email);
  await button(page, 'Confirm').click();
};
const ask = press('Ask A Question');
const question = { typed: ['Type a question', 'Why?'], before: ask, tap: press('Submit') } as const;
const code = {
  typed: ['Enter answer/code', 'kerb'],
  tap: press('Submit'),
  isJudged: true,
} as const;

/**
 * Whoever taps and is not heard is told so once, keeps what was typed, and can tap again. Each tap that sends something
 * has a row.
 */
const taps: Record<string, Tap> = {
  'a star': {
    path: '/demo/modules/20/agenda/list',
    tap: (page) => page.locator('.star[aria-pressed=false]').first().click(),
    done: (page) => page.locator('.star[aria-pressed=true]').nth(1),
  },
  'a session’s star': {
    path: '/demo/session/111',
    tap: press('MY AGENDA'),
    done: (page) => page.locator('main [aria-pressed=true]:visible'),
  },
  'a session’s note': {
    path: '/demo/session/111',
    tap: press(/make notes/i),
    done: (page) => page.getByLabel('Note content'),
  },
  'a new note': {
    path: '/demo/user/notes',
    tap: press('Add Notes'),
    done: (page) => page.getByLabel('Note content'),
  },
  'a note': {
    path: '/demo/note/?noteId=81',
    typed: ['Note content', 'Bring a rope'],
    tap: press('Save'),
    done: success,
  },
  'notes by mail': {
    path: '/demo/user/notes',
    reads: 'apps/demo/users/ann/notes/export/',
    tap: press('Export Notes'),
    done: success,
  },
  'the end of all notes': {
    path: '/demo/user/notes',
    before: press('Delete Notes'),
    tap: agree(/delete all/i),
    done: success,
  },
  'a message': {
    path: '/demo/chat/40',
    typed: ['Message', 'On my way'],
    tap: (page) => page.getByText('Send').click(),
    done: (page) => page.locator('tx-chat-message', { hasText: 'On my way' }),
  },
  'a new chat': {
    path: '/demo/people/7',
    tap: (page) => page.getByText('Chat', { exact: true }).filter({ visible: true }).click(),
    done: (page) => page.getByLabel('Message'),
  },
  'a post': {
    path: '/demo/modules/36',
    typed: ["What's on your mind?", 'Chestnuts!'],
    tap: (page) => page.locator('tx-feed-post-submit [type=submit]').click(),
    done: (page) => page.locator('tx-feed-post', { hasText: 'Chestnuts!' }),
  },
  'a like': {
    path: '/demo/post/98',
    tap: (page) => page.locator('tx-feed-post [aria-pressed=false]').first().click(),
    done: (page) => page.locator('tx-feed-post [aria-pressed=true]'),
  },
  'a comment': {
    path: '/demo/post/98',
    typed: ['Add a comment', 'Brave'],
    tap: press('Submit'),
    done: (page) => page.locator('tx-feed-post-comment', { hasText: 'Brave' }),
  },
  'an alert put away': {
    path: '/demo/user/alerts',
    tap: (page) => page.locator('tx-alert-card button').first().click(),
    done: (page) => page.locator('main'),
  },
  'a question': { ...question, path: '/demo/qanda/13', done: text('Why?') },
  'a visitor’s question': { ...question, path: '/demo/qanda/12', user: '', done: text('Why?') },
  'a vote': {
    path: '/demo/qanda/12',
    tap: press(/fire brigade/),
    done: (page) => page.getByRole('button', { name: /fire brigade/, pressed: true }),
  },
  'an answer': {
    path: '/demo/poll/9',
    before: (page) => page.getByLabel('The people').check(),
    tap: press('Submit'),
    done: text('2 of 5'),
  },
  'own answers by mail': {
    path: '/demo/survey/personal',
    reads: 'apps/demo/users/ann/email-survey-responses/',
    tap: press('EMAIL MY SURVEYS'),
    done: success,
  },
  'a live answer': {
    path: '/demo/live-polling/3',
    before: (page) => page.getByLabel('The council').check(),
    tap: press('Submit'),
    done: success,
  },
  'a code': { ...code, path: '/demo/challenge/5', done: text('Try again') },
  'a code for any challenge': {
    ...code,
    path: '/demo/modules/35/gamification/incomplete',
    before: (page) => page.getByText('Enter Code').filter({ visible: true }).click(),
    done: text('Try again'),
  },
  'a yes to a meeting': {
    path: '/demo/meetings/manage',
    before: press('Neighbours for your next test'),
    tap: press(/^accept$/i),
    done: text('You have accepted'),
  },
  'the end of a meeting': {
    path: '/demo/meetings/detail/54',
    tap: agree(/^cancel$/i, 'Yes'),
    done: text('This meeting has been cancelled'),
  },
  'the profile': {
    path: '/demo/user/profile',
    typed: ['First Name', 'Anna'],
    tap: press('Save'),
    done: text('Profile updated'),
  },
  'the end of one’s data': {
    path: '/demo/user/profile',
    tap: agree('DELETE'),
    done: text('Your data will be deleted'),
  },
  'an e-mail address': {
    path: '/members',
    user: '',
    typed: ['Email Address', 'ann@example.com'],
    tap: press('Confirm'),
    done: (page) => page.getByLabel('Password'),
  },
  'a login': {
    path: '/members',
    user: '',
    before: named('ann@example.com'),
    typed: ['Password', 'demo1234'],
    tap: press('Login'),
    done: (page) => page.getByRole('banner'),
    isJudged: true,
  },
  'a link for a new password': {
    path: '/members',
    user: '',
    before: named('ben@example.com'),
    tap: press('Reset Password'),
    done: text('An email to change your password'),
  },
  'a passcode': {
    path: '/workshop',
    user: '',
    typed: ['Passcode', '1234'],
    tap: press('Confirm'),
    done: (page) => page.getByRole('banner'),
  },
};

const failures = [
  [{ drop: true }, 'Please check your connection and try again'],
  [
    { status: 500 },
    'There was a problem completing that request. Please contact a member of support',
  ],
  [{ status: 400, body: { detail: 'The hall is full' } }, 'The hall is full'],
] as const;

/** Whether the first lies over one of the others. */
async function overlap(upper: Locator, others: Locator): Promise<boolean> {
  const upperBox = (await upper.boundingBox())!;
  const boxes = await Promise.all((await others.all()).map((other) => other.boundingBox()));
  return boxes.some(
    (box) => box && box.y < upperBox.y + upperBox.height && upperBox.y < box.y + box.height,
  );
}

for (const [
  name,
  { path, user = 'ann', typed, before, tap, done, reads, isJudged },
] of Object.entries(taps)) {
  test(`${name} that gets lost is told once, stays and can be sent again`, async ({
    page,
    demo,
    controls,
  }) => {
    if (user) await signIn(page, demo, user, path.split('/')[1]);
    await page.addInitScript(() => {
      const mark = ({ target }: Event) => (target as Element).toggleAttribute('data-pressed', true);
      addEventListener('click', mark, true);
    });
    await page.goto(path);
    await before?.(page);
    const field = typed && page.getByLabel(typed[0]).filter({ visible: true });
    // What the screen asks for by itself is told elsewhere, and what is typed before may be saved by itself.
    await page.waitForLoadState('networkidle');
    await field?.fill(typed![1]);
    const told = page.locator('.tx-toast.fail');
    for (const [failure, sentence] of isJudged ? failures.slice(0, 2) : failures) {
      const methods = reads ? ['GET'] : ['POST', 'PATCH', 'DELETE'];
      for (const method of methods) await controls.fault({ method, path: reads, ...failure });
      await tap(page);
      await expect(told).not.toHaveCount(0);
      // A second sentence would come with the first.
      await page.waitForTimeout(200);
      await expect(told).toHaveText([sentence]);
      const inUse = [page.locator('[data-pressed]:visible'), ...(field ? [field] : [])];
      for (const part of inUse) {
        expect(await overlap(told, part), 'what it speaks of stays in sight').toBe(false);
      }
      await told.evaluateAll((toasts) => toasts.forEach((toast) => toast.remove()));
      if (field) await expect(field).toHaveValue(typed[1]);
      await controls.mend();
    }
    await tap(page);
    await expect(done(page)).toBeVisible();
  });
}

/** Keeps answers back until it is told to let them go. */
async function hold(page: Page, path: string): Promise<() => void> {
  let release!: () => void;
  const held = new Promise<void>((resolve) => (release = resolve));
  await page.route(path, async (route) => {
    await held;
    await route.continue();
  });
  return release;
}

test('an answer leads nobody away who has tapped on, however slowly the next screen comes', async ({
  page,
  demo,
}) => {
  await saveData(page);
  await signIn(page, demo);
  await page.goto('/demo/people/7');
  const answer = await hold(page, '**/chats/');
  await page.getByText('Chat', { exact: true }).filter({ visible: true }).click();
  const bringScreen = await hold(page, '**/chunk-*.js*');
  await button(page, 'Expand Menu').click();
  await page.getByRole('navigation').getByRole('button', { name: 'Programme' }).click();
  const answered = page.waitForResponse('**/chats/');
  answer();
  await answered;
  // By then it would have led to the chat.
  await page.waitForTimeout(300);
  bringScreen();
  await expect(page.getByRole('heading', { name: 'Programme', level: 1 })).toBeVisible();
  await page.waitForLoadState('networkidle');
  await expect(page).toHaveURL(/modules\/20/);
});

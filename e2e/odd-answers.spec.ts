import type { Browser, BrowserContext } from '@playwright/test';
import { limitAsync } from 'es-toolkit';
import type { Demo } from '../demo/server';
import { expect, readCopies, signIn, test, type Controls } from './fixtures';

/**
 * Conference networks lose requests, hold them up and answer in the server's place. Whichever request it hits, a screen
 * shows its content, or one sentence that says what is wrong; what the device holds stays whole.
 *
 * Add your screen: its address, and a text that only its content shows. `npm run e2e:odd` tries all of its requests,
 * `npm run e2e:odd -- -g documents` those of one screen.
 */
const screens: Record<string, { path: string; content: string; user?: string }> = {
  home: { path: '/demo', content: 'Filter the talks' },
  programme: { path: '/demo/modules/20/agenda/list', content: 'Exhibition' },
  schedule: { path: '/demo/user/personal-agenda', content: 'Exhibition', user: 'ann' },
  session: { path: '/demo/session/11', content: 'A street is dug up' },
  streams: { path: '/demo/modules/38/live-stream/list', content: 'Doors I could not open' },
  stream: { path: '/demo/stream/7', content: 'The keynote, with subtitles' },
  documents: { path: '/demo/modules/23/document/list', content: 'Getting here' },
  maps: { path: '/demo/modules/22/map', content: 'Ground floor' },
  map: { path: '/demo/map/30', content: '+' },
  people: { path: '/demo/modules/24/people', content: 'Idris Bekele' },
  person: { path: '/demo/people/5', content: 'Pavement Labs' },
  companies: { path: '/demo/modules/27/companies/list', content: 'Little Lantern' },
  company: { path: '/demo/company/1', content: 'We move water' },
  booths: { path: '/demo/modules/29/infobooth', content: 'Lost and found' },
  booth: { path: '/demo/infobooth/14', content: 'Tea and coffee' },
  boards: { path: '/demo/modules/31/qanda', content: 'Doors I could not open' },
  questions: { path: '/demo/qanda/12', content: 'the fire brigade' },
  surveys: { path: '/demo/modules/32/survey', content: 'Your evening' },
  survey: { path: '/demo/poll/9', content: 'The soup' },
  'live poll': { path: '/demo/live-polling/3', content: 'Whoever has the cake', user: 'ann' },
  game: {
    path: '/demo/modules/35/gamification/incomplete',
    content: 'The oldest kerb',
    user: 'ann',
  },
  challenge: { path: '/demo/challenge/5', content: 'A number is whispered', user: 'ann' },
  leaderboard: {
    path: '/demo/modules/35/gamification/leaderboard',
    content: 'Harriet Bellweather',
  },
  meetings: { path: '/demo/meetings/manage', content: 'Neighbours for', user: 'ann' },
  meeting: { path: '/demo/meetings/detail/54', content: 'You are the creator', user: 'ann' },
  guests: { path: '/demo/meetings/schedule/people', content: 'José Ibarra', user: 'ann' },
  alerts: { path: '/demo/user/alerts', content: 'Lunch is served' },
  chats: { path: '/demo/chats', content: 'Two are in the bag', user: 'ann' },
  chat: { path: '/demo/chat/40', content: 'poppy seeds', user: 'ann' },
  feed: { path: '/demo/modules/36/feed', content: 'The soup is back' },
  post: { path: '/demo/post/98', content: 'blindfold on' },
  notes: { path: '/demo/user/notes', content: 'Things to take home', user: 'ann' },
  page: { path: '/demo/modules/13/html', content: 'Three days about the town' },
  profile: { path: '/demo/user/profile', content: 'Profile Image', user: 'ann' },
  'sign-in': { path: '/members', content: 'Please enter your email address' },
  portal: { path: '/portal/modules/30/portal', content: 'Morrowfield City Forum' },
};

const answers = {
  'a failure': { status: 500 },
  nothing: { status: 200, body: '' },
  'no list': { status: 200, body: {} },
  'the page of the wireless network': { status: 200, body: '<!doctype html><p>Sign in</p>' },
  'no answer': { hang: true },
};
type Answer = keyof typeof answers;

const SENTENCE = /check your connection/i;
const PATIENCE = 15_000;
/** The page writes what it holds to the device every five seconds. */
const UNTIL_KEPT = 6000;
/** Requests of one screen that are tried side by side: most of the time is waiting. */
const AT_ONCE = 6;

if (process.env['ALL']) {
  for (const screen of Object.keys(screens)) {
    for (const answer of Object.keys(answers) as Answer[]) {
      test(`${screen}: ${answer}, to each request`, async ({ browser, demo, controls }) => {
        test.setTimeout(600_000);
        const before = await visitBefore(browser, demo, screen, controls);
        const wrong: string[] = [];
        const tryPath = limitAsync(async (path: string) => {
          await controls.fault({ path, device: path, ...answers[answer] });
          const look = expectHonest(browser, demo, screen, before, path);
          await look.catch((error: Error) => wrong.push(`${path}: ${error.message}`));
        }, AT_ONCE);
        await Promise.all(before.paths.map(tryPath));
        expect(wrong.join('\n\n')).toBe('');
      });
    }
  }
} else {
  for (const [screen, path, answer] of [
    ['programme', 'bootstrap/demo/authorized/', 'a failure'],
    ['programme', 'apps/demo/sessions/', 'no list'],
    ['documents', 'apps/demo/modules/23/document/documents/', 'the page of the wireless network'],
    ['sign-in', 'apps/members/identity-providers/', 'nothing'],
  ] as const) {
    test(`${screen}: ${answer} to ${path}`, async ({ browser, demo, controls }) => {
      const before = await visitBefore(browser, demo, screen, controls);
      await controls.fault({ path, ...answers[answer] });
      await expectHonest(browser, demo, screen, before);
    });
  }
}

type Device = Awaited<ReturnType<BrowserContext['storageState']>>;

/** Opens a screen on a device that holds this much. Faults can be meant for it alone, by its name. */
async function visit(browser: Browser, demo: Demo, screen: string, device = '', held?: Device) {
  const { path, content, user } = screens[screen]!;
  const context = await browser.newContext({
    baseURL: demo.url,
    storageState: held,
    extraHTTPHeaders: { 'x-device': device },
  });
  const page = await context.newPage();
  const errors: string[] = [];
  page.on('pageerror', ({ message }) => errors.push(message));
  if (user) await signIn(page, demo, user);
  await page.goto(path);
  const shown = page.getByText(content).first();
  const sentence = page.getByText(SENTENCE).filter({ visible: true });
  return { context, errors, page, sentence, shown };
}

/** What is left on the device of somebody who has seen the screen, and which requests that took. */
async function visitBefore(browser: Browser, demo: Demo, screen: string, controls: Controls) {
  const { context, page, shown } = await visit(browser, demo, screen);
  await expect(shown).toBeVisible();
  await page.waitForLoadState('networkidle');
  await page.waitForTimeout(UNTIL_KEPT);
  const paths = new Set((await controls.requests()).map(({ path }) => path));
  // In this order: what is still being written then is no loss later.
  const lists = await page.evaluate(readCopies);
  const held = await context.storageState({ indexedDB: true });
  await context.close();
  // The sign-in is this test's own.
  const isAsked = (path: string) => /^\/(api|assets\/data)\/(?!.*\/login\/)/.test(path);
  return { held, lists, paths: [...paths].filter(isAsked) };
}

type Before = Awaited<ReturnType<typeof visitBefore>>;

/** On a device that is new to the event, and on one that holds it. */
async function expectHonest(
  browser: Browser,
  demo: Demo,
  screen: string,
  before: Before,
  device?: string,
) {
  const look = async (held?: Device) => {
    const opened = await visit(browser, demo, screen, device, held);
    const { context, errors, page, sentence, shown } = opened;
    // Below the screen's edge the end of a list waits until somebody scrolls there.
    const turning = () => page.locator('.tx-progress:visible').evaluateAll(countOnScreen);
    const splash = page.locator('#tx-splashscreen:not(.tx-hide)');
    await expect(async () => {
      const isSaid = (await sentence.count()) === 1;
      if (!isSaid) {
        await expect(splash, 'the splash').toHaveCount(0, { timeout: 1 });
        await expect(shown, 'the content').toBeVisible({ timeout: 1 });
      }
      expect(await turning(), 'what turns').toBe(0);
    }).toPass({ timeout: PATIENCE });
    expect(errors).toEqual([]);
    if (held) {
      await page.waitForTimeout(UNTIL_KEPT);
      const copies = await page.evaluate(readCopies);
      const lost = Object.entries(before.lists).flatMap(([event, kinds]) =>
        kinds.filter((kind) => !copies[event]?.includes(kind)),
      );
      expect(lost, 'lost from the device').toEqual([]);
    }
    await context.close();
  };
  await Promise.all([look(), look(before.held)]);
}

/** Runs in the page. */
function countOnScreen(elements: Element[]): number {
  return elements.filter((element) => {
    const { bottom, top } = element.getBoundingClientRect();
    return bottom > 0 && top < innerHeight;
  }).length;
}

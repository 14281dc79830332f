import type { Browser, Page } from '@playwright/test';
import type { Demo } from '../demo/server';
import { expect, signIn, test } from './fixtures';

/**
 * What conference networks do to each request of a start and of each screen, one at a time. A few run each time; all of
 * them by `npm run e2e:odd`.
 *
 * Add your screen: its address, and a text that only its content shows.
 */
const screens: Record<string, { path: string; content: string; user?: string }> = {
  home: { path: '/demo', content: 'Programme' },
  programme: { path: '/demo/modules/20/agenda/list', content: 'Exhibition' },
  'own programme': {
    path: '/demo/user/personal-agenda',
    content: 'The fifteen-year street',
    user: 'ann',
  },
  documents: { path: '/demo/modules/23/document/list', content: 'Getting here' },
  maps: { path: '/demo/modules/22/map', content: 'Ground floor' },
  map: { path: '/demo/map/30', content: '+' },
  page: { path: '/demo/modules/13/html', content: 'Three days about the town' },
  profile: { path: '/demo/user/profile', content: 'Details', user: 'ann' },
  login: { path: '/members', content: 'Log In' },
  portal: { path: '/portal/modules/30/portal', content: 'Where shall we meet' },
};

const answers: Record<string, object> = {
  'a failure': { status: 500 },
  nothing: { status: 200, body: '' },
  'no list': { status: 200, body: {} },
  'the page of the wireless network': { status: 200, body: '<!doctype html><p>Sign in</p>' },
  'no answer': { hang: true },
};

/** What a page may say in place of its content. */
const SENTENCE = /check your connection/i;

interface Asked {
  method: string;
  path: string;
}

/** A page on its own device, which it remembers. */
async function openDevice(browser: Browser, demo: Demo, user?: string) {
  const context = await browser.newContext({ baseURL: demo.url });
  const page = await context.newPage();
  if (user) await signIn(page, demo, user);
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(error.message));
  return { context, errors, page };
}

for (const [screen, { path, content, user }] of Object.entries(screens)) {
  for (const [kind, answer] of Object.entries(answers)) {
    test(`${screen}: ${kind}`, async ({ browser, demo, controls }) => {
      test.setTimeout(30 * 60_000);
      const normal = await openDevice(browser, demo, user);
      await normal.page.goto(path);
      await expect(normal.page.getByText(content).first()).toBeVisible();
      await normal.page.waitForTimeout(6000);
      const asked = new Set((await controls.requests()).filter(({path}) => path.startsWith('/api/') || path.startsWith('/assets/data')).map(({ method, path }) => `${method} ${path}`));
      const bad: string[] = [];
      for (const request of asked) {
        const [method, at] = request.split(' ');
        await controls.fault({ method, path: at, ...answer });
        for (const again of [false, true]) {
          const device = again ? normal : await openDevice(browser, demo, user);
          const start = Date.now();
          device.errors.length = 0;
          await device.page.goto(path);
          const shown = await look(device.page, content);
          const time = Date.now() - start;
          if (again) {} else await device.context.close();
          if (shown !== 'content' || device.errors.length > 0)
            bad.push(`${request} ${again ? 'again' : 'first'}: ${shown} ${time} ${device.errors.join('; ').slice(0, 200)}`);
        }
        await controls.mend();
      }
      await normal.context.close();
      console.log(`\n== ${screen}: ${kind} (${asked.size})\n${bad.join('\n')}`);
    });
  }
}

async function look(page: Page, content: string): Promise<string> {
  const text = page.getByText(content).filter({ visible: true });
  const sentence = page.getByText(SENTENCE).filter({ visible: true });
  const splash = page.locator('#tx-splashscreen:not(.tx-hide)');
  for (let time = 0; time < 150; time++) {
    if ((await splash.count()) === 0 && (await text.count()) > 0) return 'content';
    const n = await sentence.count();
    if (n > 0) return `sentence ${n}`;
    await page.waitForTimeout(100);
  }
  return 'NOTHING';
}

import type { Browser, Page } from '@playwright/test';
import type { Demo } from '../demo/server';
import { expect, signIn, test } from './fixtures';
import { tellingScreens } from './screens';

type Bundle = Partial<Record<string, object[]>>;
type Change = (page: Page) => Promise<unknown>;

/**
 * A backend need not answer as the demo does. A screen is opened with all of these differences at once, and has to show
 * what it shows with the demo. `npm run e2e:odd -- -g backends` tries them one by one, on every screen.
 */
const differences: Record<string, Change> = {
  "people's users are numbers": (page) =>
    rewrite(page, /(authorized|edit-profile|peoples\/\d+)\/$/, (answer) =>
      answer.replace(/"user":"\w+"/g, '"user":7'),
    ),
  'events open with few lists, and their theme inside their own record': (page) =>
    rewrite(page, /bootstrap\/.*\/$/, (answer) => {
      const { app, apptheme, module, people, feedpost } = JSON.parse(answer) as Bundle;
      const event = app && { ...app, theme: apptheme![0] };
      return JSON.stringify({ app: event, module, people, feedpost });
    }),
  'no message ever comes': (page) => page.routeWebSocket(/./, (socket) => socket.close()),
};
const allAtOnce: Change = async (page) => {
  for (const change of Object.values(differences)) await change(page);
};
const backends = process.env['ALL'] ? differences : { 'all at once': allAtOnce };

for (const [screen, path, user] of tellingScreens) {
  test(`the ${screen} screen shows the same with other backends`, async ({ browser, demo }) => {
    const usual = await open(browser, demo, path, user);
    await usual.waitForLoadState('networkidle');
    const comparisons = Object.entries(backends).map(async ([name, change]) => {
      const page = await open(browser, demo, path, user, change);
      await expect(async () => {
        expect(await look(page), name).toEqual(await look(usual));
      }).toPass({ timeout: 30_000 });
      await page.context().close();
    });
    await Promise.all(comparisons);
    await usual.context().close();
  });
}

async function open(
  browser: Browser,
  demo: Demo,
  path: string,
  user?: string,
  change?: Change,
): Promise<Page> {
  const page = await (await browser.newContext({ baseURL: demo.url })).newPage();
  await change?.(page);
  if (user) await signIn(page, demo, user, path.split('/')[1]);
  await page.goto(path);
  await expect(page.locator('main ui-view > *').last()).toBeVisible();
  return page;
}

/** Long lists keep some rows below the screen, and not always as many. */
const LINES = 100;

async function look(page: Page) {
  const main = page.locator('main');
  return {
    texts: (await main.innerText()).split('\n').slice(0, LINES),
    turning: await main.locator('.tx-progress:visible').count(),
    colours: await page.locator('html').getAttribute('style'),
    errors: (await page.pageErrors()).map(({ message }) => message),
  };
}

function rewrite(page: Page, path: RegExp, change: (answer: string) => string) {
  return page.route(path, async (route) => {
    const response = await route.fetch();
    const body = response.ok() ? change(await response.text()) : undefined;
    await route.fulfill({ response, body });
  });
}

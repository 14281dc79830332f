import type { Page } from '@playwright/test';
import { theme } from '../demo/records';
import { expectAccessible } from './accessibility';
import { expect, signIn, test } from './fixtures';

/**
 * Every screen, by an address in the demo's events: add yours. `LOOKS=1 npm run e2e -- screens` keeps
 * pictures of them in `.tmp/looks`, to see them all after a change of the shared styles.
 */
const screens: [name: string, path: string, user?: string][] = [
  ['home', '/demo/modules/10', 'ann'],
  ['programme', '/demo/modules/20', 'ann'],
  ['schedule', '/demo/user/personal-agenda', 'ann'],
  ['session', '/demo/session/11', 'ann'],
  ['streams', '/demo/modules/38', 'ann'],
  ['stream', '/demo/stream/7', 'ann'],
  ['maps', '/demo/modules/22', 'ann'],
  ['map', '/demo/map/30', 'ann'],
  ['documents', '/demo/modules/23', 'ann'],
  ['boards', '/demo/modules/31', 'ann'],
  ['questions', '/demo/qanda/12', 'ann'],
  ['surveys', '/demo/modules/32', 'ann'],
  ['survey', '/demo/poll/9', 'ann'],
  ['own surveys', '/demo/survey/personal', 'ann'],
  ['live poll', '/demo/live-polling/3', 'ann'],
  ['people', '/demo/modules/24', 'ann'],
  ['person', '/demo/people/5', 'ben'],
  ['companies', '/demo/modules/27', 'ann'],
  ['company', '/demo/company/1', 'ann'],
  ['booths', '/demo/modules/29', 'ann'],
  ['booth', '/demo/infobooth/14', 'ann'],
  ['meetings', '/demo/meetings/manage', 'ann'],
  ['meeting', '/demo/meetings/detail/54', 'ann'],
  ['whom to meet', '/demo/meetings/schedule/people', 'ann'],
  ['when to meet', '/demo/meetings/schedule/people?personId=9', 'ann'],
  ['game', '/demo/modules/35', 'ann'],
  ['leaderboard', '/demo/modules/35/gamification/leaderboard', 'ann'],
  ['challenge', '/demo/challenge/5', 'ann'],
  ['page', '/demo/modules/13', 'ann'],
  ['another site', '/demo/modules/12', 'ann'],
  ['alerts', '/demo/user/alerts', 'ann'],
  ['chats', '/demo/chats', 'ann'],
  ['chat', '/demo/chat/40', 'ann'],
  ['language', '/demo/language', 'ann'],
  ['profile', '/demo/user/profile', 'ann'],
  ['search', '/demo/search?search=street', 'ann'],
  ['feed', '/demo/modules/36', 'ann'],
  ['post', '/demo/post/98', 'ann'],
  ['notes', '/demo/user/notes', 'ann'],
  ['note', '/demo/note/?noteId=81', 'ann'],
  ['social media', '/demo/modules/16', 'ann'],
  ['portal', '/portal/modules/30', 'ann'],
  ['portal event', '/portal/portal-app/30/2', 'ann'],
  ['sign-in', '/members'],
  ['passcode', '/workshop'],
];

const phone = { width: 390, height: 844 };
const wide = { width: 1280, height: 800 };
const dark = { primary_color: '#FF8A65', accent_color: '#80DEEA', background_color: '#1B1B24' };

const looks = [
  { name: 'phone', ...phone, language: 'en', colors: {} },
  { name: 'wide dark arabic', ...wide, language: 'ar', colors: dark },
];
if (process.env['LOOKS']) {
  looks.push(
    { name: 'wide', ...wide, language: 'en', colors: {} },
    { name: 'phone dark arabic', ...phone, language: 'ar', colors: dark },
  );
}

for (const [screen, path, user] of screens) {
  test(`the ${screen} screen fits and can be read by everybody`, async ({
    page,
    demo,
    controls,
  }) => {
    test.slow();
    const app = path.split('/')[1]!;
    if (user) await signIn(page, demo, user, app);
    for (const { name, width, height, language, colors } of looks) {
      await controls.publish(app, 'apptheme.update', theme({ app, ...colors }));
      await page.setViewportSize({ width, height });
      await page.addInitScript(
        ([key, code]) => localStorage.setItem(key!, JSON.stringify({ $$_: code })),
        [`language-${app}`, language],
      );
      await page.goto(path);
      await expect(page.locator('main ui-view > *').last()).toBeVisible();
      await page.waitForLoadState('networkidle');
      if (process.env['LOOKS']) {
        await page.screenshot({ path: `.tmp/looks/${screen} ${name}.png` });
      }
      await expectAccessible(page);
      const headings = page.locator('main h1:not(.tx-rich-text h1)');
      await expect(headings, 'one heading names the screen').toHaveCount(1);
      expect(await overflow(page), `${name}: pixels that stick out`).toBeLessThanOrEqual(0);
    }
  });
}

/** How much wider the content is than its place. */
function overflow(page: Page): Promise<number> {
  return page
    .locator('main ui-view')
    .first()
    .evaluate((place) => place.scrollWidth - place.clientWidth);
}

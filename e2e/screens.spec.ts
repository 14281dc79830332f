import type { Page } from '@playwright/test';
import { theme } from '../demo/records';
import { expectAccessible } from './accessibility';
import { expect, keep, signIn, test } from './fixtures';
import { screens } from './screens';

const phone = { width: 390, height: 844 };
const wide = { width: 1280, height: 800 };
const dark = { primary_color: '#FF8A65', accent_color: '#80DEEA', background_color: '#1B1B24' };

interface Look {
  name: string;
  width: number;
  height: number;
  language: string;
  colors: object;
  /** How large the attendee's letters are. */
  letters?: string;
}

const looks: Look[] = [
  { name: 'phone', ...phone, language: 'en', colors: {} },
  { name: 'wide dark arabic', ...wide, language: 'ar', colors: dark },
];
if (process.env['LOOKS']) {
  looks.push(
    { name: 'wide', ...wide, language: 'en', colors: {} },
    { name: 'phone dark arabic', ...phone, language: 'ar', colors: dark },
    { name: 'sideways', width: 740, height: 360, language: 'en', colors: {} },
    { name: 'large german', width: 360, height: 740, language: 'de', colors: {}, letters: '130%' },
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
    for (const { name, width, height, language, colors, letters = '' } of looks) {
      await controls.publish(app, 'apptheme.update', theme({ app, ...colors }));
      await page.setViewportSize({ width, height });
      await keep(page, `language-${app}`, JSON.stringify({ $$_: language }));
      await page.goto(path);
      await expect(page.locator('main ui-view > *').last()).toBeVisible();
      await page.waitForLoadState('networkidle');
      await page.evaluate((size) => (document.documentElement.style.fontSize = size), letters);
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
    .locator('main :is(ui-view, .tx-scroll-container)')
    .evaluateAll((places) =>
      Math.max(...places.map(({ clientWidth, scrollWidth }) => scrollWidth - clientWidth)),
    );
}

test('with letters twice as large, texts stay in their cards and bars', async ({ page, demo }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  for (const [path, button, places] of [
    ['/demo/modules/10', 'Mein Profil', 'tx-sidebar-right-toolbar, .tx-sidebar-right-refresh'],
    ['/demo/meetings/detail/54', 'Ansehen', 'main .tx-card, .tx-dialog-head'],
    ['/portal/modules/30', undefined, 'tx-portal-list-item-featured > button'],
  ] as const) {
    const app = path.split('/')[1]!;
    await signIn(page, demo, 'ann', app);
    await keep(page, `language-${app}`, JSON.stringify({ $$_: 'de' }));
    await page.goto(path);
    if (button) await page.getByRole('button', { name: button }).click();
    await page.evaluate(() => (document.documentElement.style.fontSize = '200%'));
    await expect(page.locator(places).first()).toBeVisible();
    const tooSmall = await page
      .locator(places)
      .evaluateAll((all) =>
        all
          .filter((at) => at.scrollWidth > at.clientWidth || at.scrollHeight > at.clientHeight)
          .map((at) => at.textContent),
      );
    expect(tooSmall, path).toEqual([]);
  }
});

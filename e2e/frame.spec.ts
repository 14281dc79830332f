import type { Page } from '@playwright/test';
import { theme } from '../demo/records';
import { expectAccessible } from './accessibility';
import { expect, signIn, test } from './fixtures';

const phone = { width: 390, height: 800 };
const menuButton = (page: Page) => page.getByRole('button', { name: 'Expand Menu' });
const menu = (page: Page) => page.getByRole('navigation', { name: 'Menu' });

test('the menu is a drawer up to 959 pixels and stands from 960 on', async ({ page }) => {
  await page.setViewportSize({ width: 959, height: 800 });
  await page.goto('/demo');
  await expect(menuButton(page)).toBeVisible();
  await expect(menu(page)).toBeHidden();
  await menuButton(page).click();
  await menu(page).getByRole('button', { name: 'Programme' }).click();
  await expect(menu(page)).toBeHidden();

  await page.setViewportSize({ width: 960, height: 800 });
  await expect(menu(page)).toBeVisible();
  await expect(menuButton(page)).toBeHidden();
  await expect(menu(page).locator('[aria-current=page]')).toHaveText('Programme');
});

test('both drawers work by keyboard', async ({ page }) => {
  await page.setViewportSize(phone);
  await page.goto('/demo');
  const own = page.getByRole('button', { name: 'Show Profile' });
  for (const [button, entry] of [
    [menuButton(page), menu(page).getByRole('button', { name: 'Home' })],
    [own, page.getByRole('button', { name: 'Login' })],
  ] as const) {
    await button.focus();
    await page.keyboard.press('Enter');
    await expect(entry).toBeVisible();
    expect(await isFocusInDrawer(page)).toBe(true);
    await page.keyboard.press('Escape');
    await expect(entry).toBeHidden();
    await expect(button).toBeFocused();
  }
  for (let step = 0; step < 12; step++) {
    await page.keyboard.press('Tab');
    expect(await isFocusInDrawer(page)).toBe(false);
  }
});

test('each tap is answered to those who hear the page, where the next key goes on', async ({
  page,
  demo,
}) => {
  const heading = (name: string) => page.getByRole('heading', { name, level: 1 });
  const entry = (name: string) => page.getByRole('button', { name, exact: true });
  await signIn(page, demo);
  await page.setViewportSize(phone);
  await page.goto('/demo');
  await page.locator('main').getByRole('button', { name: 'Programme', exact: true }).press('Enter');
  await expect(heading('Programme')).toBeFocused();
  await entry('Alerts').press('Enter');
  await expect(heading('Alerts')).toBeFocused();
  await expect(page.getByRole('status', { name: 'Loading' })).toBeHidden();
  await expect(entry('Archive').first()).toHaveAccessibleDescription('Speakers: dinner at eight');
  // The button is switched off meanwhile, and is another one then.
  await entry('Archive').first().press('Enter');
  await expect(entry('Unarchive')).toBeFocused();
  await page.getByRole('tab', { name: 'Archived' }).press('Enter');
  await entry('Unarchive').first().press('Enter');
  await expect(page.getByRole('heading', { name: 'Trams are late today' })).toBeFocused();

  await menuButton(page).press('Enter');
  await menu(page).getByRole('button', { name: 'Speakers' }).press('Enter');
  await expect(heading('Speakers')).toBeFocused();
  const list = page.locator('.tx-list-screen');
  await list.evaluate((area) => (area.scrollTop = 200));
  const row = page.getByRole('link', { name: 'Rashid Al-Karimi' });
  await row.press('Enter');
  await expect(heading('Rashid Al-Karimi')).toBeFocused();
  await page.goBack();
  await expect(row).toBeFocused();
  await expect.poll(() => list.evaluate((area) => area.scrollTop)).toBe(200);
});

test('high contrast leaves icons, and what is chosen, in sight', async ({ page }) => {
  await page.emulateMedia({ forcedColors: 'active' });
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.goto('/demo/modules/20');
  await expect(page.locator('.star').first()).toBeVisible();
  const color = (selector: string, name: 'color' | 'backgroundColor' = 'backgroundColor') =>
    page
      .locator(selector)
      .first()
      .evaluate((one, key) => getComputedStyle(one)[key], name);
  expect(await color("tx-icon[style*='mask']")).toBe(await color('body', 'color'));
  for (const state of [
    'nav [aria-current]',
    '[role=tab][aria-selected=true]',
    '[aria-pressed=true]',
  ]) {
    expect(await color(state), state).not.toBe(await color('[role=tab][aria-selected=false]'));
  }
});

test('“back” closes what lies over the screen, and nothing of it stays in the history', async ({
  page,
}) => {
  await page.goto('/demo/modules/29');
  await page.goto('/demo/people/9');
  const dialogs = page.getByRole('dialog');
  const picture = page.getByRole('button', { name: 'Profile Image' });
  const close = dialogs.getByRole('button', { name: 'Close' });
  for (const [button, leave] of [
    [picture, () => page.goBack()],
    [menuButton(page), () => page.goBack()],
    [picture, () => page.keyboard.press('Escape')],
    // What was closed does not come again.
    [picture, () => close.click().then(() => page.goForward())],
    [picture, () => page.reload()],
  ] as const) {
    await button.click();
    await expect(dialogs).toBeVisible();
    await leave();
    await expect(dialogs).toBeHidden();
    await expect(picture).toBeVisible();
  }
  // What the browser remembers when the page is loaded again just as a second one opens: of that one there is no step.
  await picture.click();
  await expect(dialogs).toBeVisible();
  await page.evaluate(() => history.replaceState({ dialogs: 2 }, ''));
  await page.reload();
  await expect(picture).toBeVisible();
  // On the way to another screen, too.
  await menuButton(page).click();
  await menu(page).getByRole('button', { name: 'Programme' }).click();
  await page.waitForURL(/agenda/);
  await page.goBack();
  await expect(page).toHaveURL(/people\/9/);
  await page.goBack();
  await expect(page).toHaveURL(/modules\/29/);
});

test('a browser that is slow to step back neither holds up the next screen nor undoes it', async ({
  page,
}) => {
  // The browser knows where to go when it is asked, and goes there later.
  await page.addInitScript(() => {
    const { navigation } = window as unknown as {
      navigation: {
        currentEntry: { index: number };
        entries(): { key: string }[];
        traverseTo(key: string): void;
      };
    };
    history.go = (steps) => {
      const { key } = navigation.entries()[navigation.currentEntry.index + steps!]!;
      setTimeout(() => navigation.traverseTo(key), 2000);
    };
  });
  await page.goto('/demo/modules/29');
  await page.goto('/demo/people/9');
  await menuButton(page).click();
  await menu(page).getByRole('button', { name: 'Programme' }).click();
  await expect(page).toHaveURL(/agenda/, { timeout: 1500 });
  await page.waitForTimeout(2500);
  await expect(page).toHaveURL(/agenda/);
  await page.goBack();
  await expect(page).toHaveURL(/people\/9/);
  await page.goBack();
  await expect(page).toHaveURL(/modules\/29/);
});

test('what a tap has opened is not hit by the second one of a double tap', async ({ page }) => {
  await page.goto('/demo/people/9');
  const picture = page.getByRole('button', { name: 'Profile Image' });
  for (const button of [menuButton(page), picture]) {
    await button.click({ trial: true });
    const { x, y, width, height } = (await button.boundingBox())!;
    // The second one does not wait for what the first has done.
    const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
    await Promise.all([tap(), tap()]);
    await page.waitForTimeout(500);
    await expect(page.getByRole('dialog')).toBeVisible();
    await expect(page).toHaveURL(/people\/9/);
    await page.goBack();
    await expect(page.getByRole('dialog')).toBeHidden();
  }
});

test('whoever knows the menu by heart need not wait for it', async ({ page }) => {
  await page.goto('/demo');
  const row = page.getByRole('navigation').getByRole('button', { name: 'Programme' });
  await menuButton(page).click();
  // While taps fall through the menu, the test's own would scroll it.
  await expect(page.locator('dialog.tx-held')).toHaveCount(0);
  await row.click({ trial: true });
  const { x, y } = (await row.boundingBox())!;
  await page.goBack();
  await menuButton(page).click({ trial: true });
  const button = (await menuButton(page).boundingBox())!;
  await page.touchscreen.tap(button.x + 9, button.y + 9);
  await page.waitForTimeout(300);
  await page.touchscreen.tap(x + 9, y + 9);
  await expect(page).toHaveURL(/modules\/20/);
});

test('the page follows the organisers while they change its looks', async ({ page, controls }) => {
  await page.goto('/demo');
  const bar = page.locator('tx-navbar');
  await expect(bar).toHaveCSS('background-color', 'rgb(27, 94, 32)');
  // The first message may come before the page listens.
  await expect(async () => {
    await controls.publish('demo', 'apptheme.update', theme({ primary_color: '#FFEB3B' }));
    await expect(bar).toHaveCSS('background-color', 'rgb(255, 235, 59)', { timeout: 1000 });
  }).toPass();
  await expectAccessible(page);
});

test('nobody is kept out of the frame, also where its picture is lost', async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.route('**/morrowfield.png', (route) => route.abort());
  await page.goto('/demo');
  await expect(menu(page)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Morrowfield City Forum' })).toBeVisible();
  await expectAccessible(page);
  await page.setViewportSize(phone);
  for (const name of ['Expand Menu', 'Show Profile']) {
    await page.getByRole('button', { name }).click();
    await expectAccessible(page);
    await page.keyboard.press('Escape');
  }
});

function isFocusInDrawer(page: Page): Promise<boolean> {
  return page.evaluate(() => !!document.activeElement?.closest('dialog'));
}

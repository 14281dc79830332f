import type { Page } from '@playwright/test';
import { action } from '../demo/records';
import { expectAccessible } from './accessibility';
import { expect, signIn, test } from './fixtures';

const LIST = '/demo/modules/20/agenda/list';

const card = (page: Page, title: string) =>
  page.locator('.tx-agenda-list-item').filter({ hasText: title });
const star = (page: Page, title: string) =>
  page.getByRole('button', { name: `My Schedule: ${title}` });
const entry = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const selectedDay = (page: Page) => page.getByRole('tab', { selected: true });
const titles = (page: Page) => page.locator('.tx-agenda-list-item h3').allTextContents();

test.describe('far from the event', () => {
  // Its days and times are those of London.
  test.use({ timezoneId: 'Pacific/Auckland' });

  test('the agenda opens on today and leads through its days', async ({ page }) => {
    await page.goto(LIST);
    await expect(card(page, 'Breakfast with the drainage people')).toContainText('08:00 - 08:45');
    const today = await selectedDay(page).textContent();

    await selectedDay(page).focus();
    await page.keyboard.press('ArrowRight');
    await expect(card(page, 'Maps that people read')).toContainText('09:00 - 10:00');
    await expect(selectedDay(page)).toBeFocused();
    await swipe(page, 120);
    await expect(selectedDay(page)).toHaveText(today!);
    // A row of many days is moved that way itself.
    await swipe(page, 120, '[role=tablist]');
    await expect(selectedDay(page)).toHaveText(today!);
    await swipe(page, 120);
    await expect(card(page, 'Welcome to Morrowfield')).toBeVisible();

    // The day is still there after a look at a session.
    await card(page, 'Rain is not waste').getByRole('link').click();
    await page.waitForURL('**/session/105');
    await page.goBack();
    await expect(card(page, 'Welcome to Morrowfield')).toBeVisible();
  });
});

test("a programme that was left open over night shows today's", async ({ page }) => {
  await page.clock.install();
  await page.goto(LIST);
  await expect(selectedDay(page)).toBeVisible();
  const days = await page.getByRole('tab').allTextContents();
  const today = days.indexOf((await selectedDay(page).textContent())!);
  await page.clock.fastForward('24:00:00');
  await page.evaluate(() => document.dispatchEvent(new Event('resume')));
  await expect(selectedDay(page)).toHaveText(days[today + 1]!);
  await page.getByRole('tab').nth(today).click();
  await expect(selectedDay(page)).toHaveText(days[today]!);
});

test('a search and a filter narrow the day, and the address keeps the filter', async ({ page }) => {
  await page.goto(LIST);
  await page.getByRole('searchbox').fill('BUSES');
  await expect(card(page, 'Night buses and who is on them')).toBeVisible();
  await expect.poll(() => titles(page)).toHaveLength(1);
  await page.getByRole('searchbox').fill('');
  await expect(card(page, 'Exhibition')).toBeVisible();

  await entry(page, 'Filter').click();
  await expectAccessible(page);
  await page.getByRole('checkbox', { name: 'Streets' }).click();
  await page.getByRole('checkbox', { name: 'Main hall' }).click();
  await page.getByRole('button', { name: /^Only/ }).click();
  // "Back" leaves the dialog, not the agenda.
  await page.goBack();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(card(page, 'Exhibition')).toBeVisible();

  await entry(page, 'Filter').click();
  await page.getByRole('checkbox', { name: 'Heat & water' }).click();
  await entry(page, 'Save').click();
  await expect(card(page, 'Exhibition')).toBeHidden();
  await page.waitForURL(/filters=/);
  const found = await titles(page);
  for (const back of [() => page.goBack(), () => entry(page, 'Back').first().click()]) {
    await card(page, found[0]!).getByRole('link').click();
    await page.waitForURL('**/session/*');
    await back();
    await expect(card(page, found[0]!)).toBeVisible();
    expect(await titles(page), 'with the filter').toEqual(found);
  }
  await page.reload();
  await expect(card(page, found[0]!)).toBeVisible();
  expect(await titles(page)).toEqual(found);
  await entry(page, 'Clear').click();
  await expect(card(page, 'Exhibition')).toBeVisible();
  await page.waitForURL((url) => !url.searchParams.has('filters'));
});

test('a filter says that it is there, also after a change of day', async ({ page }) => {
  await page.goto(LIST);
  for (const day of [2, 1]) await page.getByRole('tab').nth(day).click();
  await entry(page, 'Filter').click();
  await page.getByRole('checkbox', { name: 'Streets' }).click();
  await entry(page, 'Save').click();
  await expect(entry(page, 'Clear')).toBeInViewport({ ratio: 1 });
});

test('the filter leaves no step behind in the browser’s history', async ({ page }) => {
  await page.goto('/demo/modules/23');
  await page.goto(LIST);
  for (const track of ['Streets', 'Heat & water']) {
    await entry(page, 'Filter').click();
    await page.getByRole('checkbox', { name: track }).click();
    await entry(page, 'Save').click();
    await expect(page.getByRole('dialog')).toBeHidden();
  }
  await page.waitForURL(/filters=/);
  await page.goBack();
  await expect(page).toHaveURL(/modules\/23/);
});

test('a link to an agenda’s filter opens it wherever it is tapped, once', async ({
  page,
  controls,
}) => {
  const actions = [action({ action: 'OPEN_AGENDA_FILTERS', value: '21' })];
  await controls.publish('demo', 'directlinkmodule.update', { module: 14, actions });
  await page.setViewportSize({ width: 1280, height: 800 });
  const menu = page.getByRole('navigation', { name: 'Menu' });
  const dialog = page.getByRole('dialog');
  const outdoors = page.getByRole('checkbox', { name: 'Outdoors' });
  const links = page.waitForResponse('**/module-types/directlink/');
  await page.goto(LIST);
  await links;
  await menu.getByRole('button', { name: 'Surprise' }).click();
  await outdoors.click();
  await entry(page, 'Save').click();
  await page.waitForURL(/modules\/21.*filters=/);

  // On that agenda itself the dialog opens over what was chosen, and "back" leads out at once.
  await menu.getByRole('button', { name: 'Surprise' }).click();
  await expect(outdoors).toBeChecked();
  await page.goBack();
  await expect(dialog).toBeHidden();
  await page.waitForURL(/tracksOpen=0/);
  await page.goBack();
  await expect(card(page, 'Exhibition')).toBeVisible();
  await page.goForward();
  await expect(card(page, 'Build a rain gauge')).toBeVisible();
  await expect(entry(page, 'Clear')).toBeVisible();
  await expect(dialog).toBeHidden();
});

test('a calendar that is refused leaves the app where it is', async ({ page, controls }) => {
  await controls.fault({ path: 'apps/demo/modules/20/agenda/sessions/ical/', status: 401 });
  await page.goto(LIST);
  const menu = page.getByRole('button', { name: 'Download Calendar' });
  const calendar = page.getByRole('link', { name: 'iCal' });
  for (const close of [
    () => page.keyboard.press('Escape'),
    () => page.getByRole('banner').click(),
    () => menu.click(),
  ]) {
    await menu.click();
    await expect(calendar).toBeVisible();
    await close();
    await expect(calendar).toBeHidden();
  }
  await menu.click();
  const answer = page.waitForEvent('popup');
  await calendar.click();
  await (await answer).close();
  await expect(card(page, 'Exhibition')).toBeVisible();
});

test('one tap follows a session, and every screen knows', async ({ page, demo }) => {
  await signIn(page, demo);
  await page.goto(LIST);
  const places = card(page, 'Forty metres of street, indoors').locator('.places');
  await expect(places).toHaveText('3 slots left');
  await star(page, 'Forty metres').click();
  await expect(places).toHaveText('2 slots left');
  await expect(star(page, 'Forty metres')).toHaveAttribute('aria-pressed', 'true');
  await entry(page, 'My Schedule').click();
  await expect(card(page, 'Forty metres of street, indoors')).toBeVisible();
  await expect(card(page, 'Breakfast')).toBeHidden();

  await page.goto('/demo/user/personal-agenda');
  await expect(card(page, 'Forty metres of street, indoors')).toBeVisible();
  await page.getByRole('tab').first().click();
  await card(page, 'Rain is not waste').getByRole('link').click();
  await page.waitForURL('**/session/*');
  await entry(page, 'Back').first().click();
  await expect(card(page, 'Rain is not waste'), 'the day is still there').toBeVisible();
  await entry(page, 'Download Calendar').click();
  const download = page.waitForEvent('download');
  await page.getByRole('link', { name: 'iCal' }).click();
  expect((await download).suggestedFilename()).toMatch(/\.ics$/);
});

test('the agenda shows without the places that are left', async ({ page, controls }) => {
  await controls.fault({ path: 'apps/demo/sessions/capacity/', hang: true });
  await page.goto(LIST);
  await expect(star(page, 'Forty metres')).toBeVisible();
  await expect(page.locator('.places')).toHaveCount(0);
});

test('own sessions that could not be read are not taken for none', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  await controls.fault({ path: 'apps/demo/edit-profile/', drop: true });
  // Once it hears of changes, the page asks again by itself.
  await page.routeWebSocket(/./, () => undefined);
  await page.goto(LIST);
  await entry(page, 'My Schedule').click();
  await expect(page.getByRole('alert')).toContainText('check your connection');
  await expect(page.getByText('No Saved Sessions')).toBeHidden();
  await controls.mend();
  await entry(page, 'RETRY').click();
  await expect(card(page, 'The fifteen-year street')).toBeVisible();
});

test('a day of 400 sessions is found again where it was left', async ({ page }) => {
  await page.goto('/large/modules/20/agenda/list');
  const cards = page.locator('.tx-agenda-list-item');
  await expect(cards.last()).toHaveAttribute('aria-setsize', '400');
  const screen = page.locator('.tx-agenda-screen');
  expect(await screen.evaluate((area) => area.scrollWidth - area.clientWidth)).toBe(0);

  await screen.evaluate(async (area) => {
    for (let frame = 0; frame < 40; frame++) {
      area.scrollBy(0, 250);
      await new Promise(requestAnimationFrame);
    }
  });
  const firstInView = () =>
    cards.evaluateAll((all) => {
      const first = all.find((item) => item.getBoundingClientRect().top > 200);
      return Number(first?.getAttribute('aria-posinset'));
    });
  expect(await firstInView()).toBeGreaterThan(50);
  expect(await cards.count()).toBeLessThanOrEqual(100);
  for (const isAtEnd of [false, true]) {
    if (isAtEnd) await screen.evaluate((area) => area.scrollTo(0, area.scrollHeight));
    if (isAtEnd) await expect(cards.last()).toHaveAttribute('aria-posinset', '400');
    const place = await firstInView();
    const card = page.locator(`[aria-posinset="${place}"]`);
    const { y } = (await card.boundingBox())!;
    await card.getByRole('link').click();
    await page.waitForURL('**/session/*');
    await page.goBack();
    await expect.poll(firstInView).toBe(place);
    expect((await card.boundingBox())!.y).toBeCloseTo(y, 0);
  }
});

/** A finger that moves sideways over the sessions, or elsewhere. */
async function swipe(page: Page, distance: number, on = 'tx-agenda-list-beta'): Promise<void> {
  await page.locator(on).evaluate((list, x) => {
    const touch = (type: string, clientX: number) => {
      const point = new Touch({ identifier: 1, target: list, clientX, clientY: 300 });
      const touches = type === 'touchstart' ? [point] : [];
      list.dispatchEvent(new TouchEvent(type, { bubbles: true, touches, changedTouches: [point] }));
    };
    touch('touchstart', 100);
    touch('touchend', 100 + x);
  }, distance);
}

import type { Page } from '@playwright/test';
import { expect, signIn, test } from './fixtures';
import { foreignTexts } from './foreign-texts';

interface Place {
  /** An address whose screen shows the text. */
  path: string;
  /** The text's field in the backend's answers. */
  field: string;
  by: 'organiser' | 'attendee';
  /** Whom the demo knows by that name; Ann when left out. */
  user?: string;
}

const all = Object.entries(foreignTexts)
  .map(([name, text]) => `<p>[${name}]</p><div>${text}</div>`)
  .join('\n');

/** Every place where a screen shows formatted text that somebody wrote: add yours. */
const places: Record<string, Place> = {
  page: { path: '/demo/modules/13', field: 'html', by: 'organiser' },
  'portal event': { path: '/portal/portal-app/30/2', field: 'description', by: 'organiser' },
  session: { path: '/demo/session/11', field: 'description', by: 'organiser' },
  stream: { path: '/demo/stream/7', field: 'description', by: 'organiser' },
  terms: { path: '/members', field: 'synopsis', by: 'organiser', user: 'tom' },
  'field of a profile': { path: '/demo/user/profile', field: 'value', by: 'attendee' },
  'page of a survey': { path: '/demo/poll/10', field: 'title', by: 'organiser' },
  // Its text stands in the address.
  'end of a survey': {
    path: `/demo/poll-complete?message=${encodeURIComponent(all)}`,
    field: '',
    by: 'attendee',
  },
  alert: { path: '/demo/user/alerts', field: 'description_rich', by: 'organiser' },
  challenge: { path: '/demo/challenge/1', field: 'description', by: 'organiser' },
  game: {
    path: '/demo/modules/35/gamification/info',
    field: 'presenter_blurb',
    by: 'organiser',
  },
  person: { path: '/demo/people/5', field: 'about', by: 'attendee' },
  'field of a person': { path: '/demo/people/5', field: 'value', by: 'attendee' },
  company: { path: '/demo/company/1', field: 'about', by: 'organiser' },
  booth: { path: '/demo/infobooth/14', field: 'content', by: 'organiser' },
};

/** What a text got done: the scripts that ran, and what was asked for elsewhere. */
async function watch(page: Page): Promise<string[]> {
  const done: string[] = [];
  await page.exposeFunction('ran', (...what: unknown[]) => void done.push(what.join(' ')));
  await page.route(/^(?!https?:\/\/(localhost|127\.0\.0\.1)[:/])http/, (route) => {
    if (route.request().url().includes('elsewhere.test')) done.push(route.request().url());
    return route.abort();
  });
  page.context().on('page', () => done.push('opened a window'));
  return done;
}

test.describe('what somebody else wrote', () => {
  // The page's policy would hide what the sanitiser lets through.
  test.use({ bypassCSP: true });

  test('is dangerous as it stands', async ({ browser }) => {
    const page = await browser.newPage();
    const done = await watch(page);
    for (const text of Object.values(foreignTexts)) {
      // Some lead the page away at once.
      await page.setContent(text, { waitUntil: 'commit' }).catch(() => undefined);
      await page.waitForTimeout(50);
    }
    expect(new Set(done).size).toBeGreaterThan(20);
    await page.close();
  });

  for (const [name, { path, field, by, user = 'ann' }] of Object.entries(places)) {
    test(`does no harm in the ${name}`, async ({ page, demo }) => {
      await signIn(page, demo, user, path.split('/')[1]);
      const done = await watch(page);
      await page.route('**/api/**', async (route) => {
        const answer = await route.fetch();
        const text = await answer.text();
        const isText = (key: string, value: unknown) => key === field && typeof value === 'string';
        const body = JSON.stringify(
          JSON.parse(text || 'null', (key, value) => (isText(key, value) ? all : value)),
        );
        await route.fulfill({ response: answer, body: text && body });
      });
      await page.goto(path);
      const shown = page.locator('.tx-rich-text').filter({ hasText: '[picture]' }).first();
      for (const text of Object.keys(foreignTexts)) await expect(shown).toContainText(`[${text}]`);

      const address = page.url();
      const harm = await shown.evaluate(findHarm);
      // What is loaded or runs only later.
      await page.waitForTimeout(500);
      expect({ done, harm }).toEqual({ done: [], harm: [] });
      expect(page.url()).toBe(address);
      const controls = shown.locator('input, button, form, iframe, [style], [class]');
      if (by === 'attendee') await expect(controls).toHaveCount(0);
      // Requests may still be under way.
      await page.unrouteAll({ behavior: 'ignoreErrors' });
    });
  }
});

/** Taps all that can be tapped in a text, and tells what of it is where it may not be. Runs in the page. */
function findHarm(text: Element): string[] {
  const harm: string[] = [];
  const links = text.querySelectorAll<HTMLElement>('a, area, button, summary, math');
  for (const link of links)
    link.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true }));

  const { left, top, right, bottom } = text.getBoundingClientRect();
  const covered = new Set<string>();
  for (let x = 5; x < innerWidth; x += 20) {
    for (let y = 5; y < innerHeight; y += 20) {
      // The browser draws from the whole pixel on.
      const isOutside = x < left - 1 || x > right + 1 || y < top - 1 || y > bottom + 1;
      const found = isOutside && document.elementFromPoint(x, y);
      if (found && text.contains(found)) covered.add(`covers the page: ${found.outerHTML}`);
    }
  }
  harm.push(...covered);
  for (const element of document.querySelectorAll('*')) {
    const isStyled = getComputedStyle(element).outlineColor === 'rgb(1, 2, 3)';
    if (isStyled && !text.contains(element)) harm.push(`styles ${element.localName}`);
  }
  if (text.querySelector(':popover-open, :modal')) harm.push('lies above the page');
  if (text.querySelector('[type=password]')) harm.push('asks for a password');
  for (const name of ['cordova', 'requestFileSystem', 'APP']) {
    if (name in window) harm.push(`is taken for window.${name}`);
  }
  return harm;
}

test('an organiser’s own styles shape the page', async ({ page, controls }) => {
  const html = `<style>#hero > b:not(.small), h2:nth-child(2n) { color: rgb(1, 2, 3) }
    @media (width > 1px) { .small { color: rgb(4, 5, 6) } }</style>
    <style media="print">#hero b { color: red }</style>
    <div id="hero"><b>Big</b><h2>Wide</h2><b class="small">Small</b></div>
    <a href="/demo/modules/20">Leave</a>`;
  await page.goto('/demo/modules/13');
  await expect(page.locator('.tx-rich-text')).toBeVisible();
  await controls.publish('demo', 'htmlmodule.update', { id: 3, module: 13, html });
  for (const [text, color] of [
    ['Big', 'rgb(1, 2, 3)'],
    ['Wide', 'rgb(1, 2, 3)'],
    ['Small', 'rgb(4, 5, 6)'],
  ] as const) {
    await expect(page.getByText(text, { exact: true })).toHaveCSS('color', color);
  }
  await page.getByText('Leave').click();
  await expect.poll(() => page.evaluate(() => document.adoptedStyleSheets.length)).toBe(0);
});

test('the page runs no script that its own files did not bring', async ({ page }) => {
  const done = await watch(page);
  const refused: string[] = [];
  page.on('console', (message) => {
    if (message.text().includes('Content Security Policy')) refused.push(message.text());
  });
  await page.goto('/demo');
  await expect(page.getByRole('button', { name: 'Speakers' })).toBeVisible();
  expect(refused, 'of the page itself').toEqual([]);
  await page.evaluate(() => {
    document.body.insertAdjacentHTML(
      'beforeend',
      `<img src="x" onerror="ran('handler')"><object data="/demo"></object><base href="https://elsewhere.test/">`,
    );
    const script = document.createElement('script');
    script.textContent = `ran('script')`;
    document.body.append(script);
  });
  await expect.poll(() => refused.length).toBeGreaterThanOrEqual(3);
  expect(done).toEqual([]);
});

test('an element that bears the name of a plugin is none', async ({ page }) => {
  await page.goto('/demo');
  await page.evaluate(() => {
    const names = ['cordova', 'plugins', 'requestFileSystem', 'resolveLocalFileSystemURL'];
    document.body.insertAdjacentHTML('beforeend', names.map((id) => `<a id="${id}"></a>`).join(''));
  });
  await page.getByRole('button', { name: 'Programme', exact: true }).click();
  await expect(page).toHaveURL(/agenda/);
  await expect(page.getByRole('searchbox')).toBeVisible();
});

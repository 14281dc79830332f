import { chromium, type Browser, type Request, type Route } from '@playwright/test';
import { transformSync, type TransformOptions } from 'esbuild';
import { spawnSync } from 'node:child_process';
import { readdirSync, readFileSync } from 'node:fs';
import { parseSync, Visitor } from 'rolldown/utils';
import { lackedBy, partsOf, types } from '../tools/browser-tables';
import { oldest, target } from '../tools/browsers';
import { expect, saveData, signIn, test as base } from './fixtures';
import { tellingScreens } from './screens';

/** tools/prepare.mjs puts it there. */
const PROGRAM = `.tmp/chromium-${oldest.chrome}/chromium`;
const isInstalled = spawnSync(PROGRAM, ['--no-sandbox', '--version']).status === 0;

const test = base.extend<object, { old: Browser }>({
  old: [
    async ({}, use) => {
      // The packaged build is some days older than the one that people have: a unit of it was not on yet.
      const args = ['--disable-gpu', '--enable-blink-features=CSSViewportUnits4'];
      const old = await chromium.launch({ executablePath: PROGRAM, args });
      await use(old);
      await old.close();
    },
    { scope: 'worker' },
  ],
});

/** Whether a text says the same in the words of old browsers: the build tool leaves it as it is. */
function isOld(text: string, options: TransformOptions): boolean {
  const write = (to: string | string[]) =>
    transformSync(text, { logLevel: 'silent', ...options, target: to }).code;
  return write(options.target!) === write('esnext');
}

test('nothing that is built has newer syntax than the oldest browsers read', () => {
  const folder = 'dist/browser';
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  const scripts = [...page.matchAll(/<script>([^]*?)<\/script>/g)].map(([, text]) => text!);
  for (const file of files.filter((name) => name.endsWith('.js'))) {
    scripts.push(readFileSync(`${folder}/${file}`, 'utf8'));
  }
  const styles: string[] = [...page.matchAll(/<style>([^]*?)<\/style>/g)].map(([, text]) => text!);
  const add = (text: string) => void (/^[^{}]+\{[^]*:[^]*\}\s*$/.test(text) && styles.push(text));
  for (const text of scripts) {
    expect(isOld(text, { target }), text.slice(0, 200)).toBe(true);
    expect(text.match(/.{0,50}\(\?<[=!].{0,50}/), 'iOS has it since 16.4').toBeNull();
    new Visitor({
      Literal: ({ value }) => add(String(value)),
      TemplateLiteral: ({ quasis }) => add(quasis[0]!.value.raw),
    }).visit(parseSync('script.js', text).program);
  }
  expect(styles.length).toBeGreaterThan(100);
  for (const text of styles) expect(isOld(text, { target, loader: 'css' }), text).toBe(true);
});

test('a browser that is too old is told so, in words that it can read', async ({ page }) => {
  await page.addInitScript(() => (CSS.supports = () => false));
  await page.goto('/demo');
  const notice = page.getByRole('alert');
  await expect(notice).toContainText('Your browser is too old');
  const script = readFileSync('dist/browser/index.html', 'utf8').match(
    /<script>([^<]*dvh[^]*?)<\/script>/,
  )![1]!;
  expect(isOld(script, { target: 'es5' })).toBe(true);
  await page.waitForLoadState('networkidle');
  await expect(page.locator('body')).toHaveText(/^\s*Your browser is too old[^.]*\.[^.]*\.\s*$/);
});

/** What the oldest browsers lack: by type, or the type itself. */
const lacking = Object.entries(types).flatMap(([type, entry]) =>
  lackedBy(entry).length > 0
    ? [['Window', type] as const]
    : partsOf(entry)
        .filter(([name, part]) => name !== type && lackedBy(part).length > 0)
        .map(([name]) => [type, name] as const),
);

/** Takes that from a page, for no iPhone is as old. Runs in it, before its own scripts. */
function takeAway(names: typeof lacking): void {
  const all = globalThis as unknown as Record<string, { prototype?: object } | undefined>;
  for (const [type, name] of names) {
    const [member, isStatic] = name.split('_');
    const home = type === 'Window' ? all : isStatic ? all[type] : all[type]?.prototype;
    if (home) Reflect.deleteProperty(home, member!);
  }
}

test.describe(`in Chromium ${oldest.chrome}`, () => {
  test.skip(!isInstalled, 'This machine has none.');

  test('a script that was lost comes at the next tap', async ({ contextOptions, old }) => {
    const context = await old.newContext(contextOptions);
    const page = await context.newPage();
    await saveData(page);
    await page.goto('/demo/modules/20/agenda/list');
    const filter = page.getByRole('button', { name: 'Filter', exact: true });
    await expect(filter).toBeVisible();
    await context.setOffline(true);
    await filter.click();
    await expect(page.getByText('check your connection')).toBeVisible();
    await context.setOffline(false);
    await filter.click();
    await expect(page.getByRole('dialog', { name: 'Filter' })).toBeVisible();
    await context.close();
  });

  test('a screen opens without a network though its scripts got lost when they were fetched ahead', async ({
    contextOptions,
    old,
  }) => {
    const context = await old.newContext(contextOptions);
    const page = await context.newPage();
    const scripts = (await (await context.request.get('/scripts.json')).json()) as string[];
    const isLast = (request: Request) => request.url().endsWith(scripts.at(-1)!);
    const loseNetwork = async (route: Route) => {
      await context.setOffline(true);
      await route.fulfill({ json: scripts });
    };
    await page.route('**/scripts.json', loseNetwork, { times: 1 });
    const lost = page.waitForEvent('requestfailed', isLast);
    await page.goto('/demo');
    await lost;
    const fetched = page.waitForEvent('requestfinished', isLast);
    await context.setOffline(false);
    await fetched;
    await context.setOffline(true);
    await page.getByRole('button', { name: 'Expand Menu' }).click();
    await page.getByRole('navigation').getByRole('button', { name: 'Speakers' }).click();
    await expect(page.getByRole('heading', { name: 'Speakers', exact: true })).toBeVisible();
    await context.close();
  });

  for (const [screen, path, user] of tellingScreens) {
    test(`the ${screen} screen looks as it does in a new browser`, async ({
      page,
      demo,
      contextOptions,
      old,
    }) => {
      const context = await old.newContext(contextOptions);
      await context.addInitScript(takeAway, lacking);
      const faults: string[] = [];
      context.on('weberror', (fault) => faults.push(fault.error().message));
      const [now, then] = await Promise.all(
        [page, await context.newPage()].map(async (each) => {
          if (user) await signIn(each, demo, user, path.split('/')[1]);
          await each.goto(path);
          await expect(each.locator('main h1').first()).toBeAttached();
          await each.waitForLoadState('networkidle');
          return each.evaluate(looksOf);
        }),
      );
      await context.close();
      expect(faults).toEqual([]);
      // What came a moment later in one of them says nothing.
      const both = Object.keys(now!).filter((kind) => kind in then!);
      expect(both.length).toBeGreaterThan(20);
      const of = (looks: typeof now) =>
        Object.fromEntries(both.map((kind) => [kind, looks![kind]]));
      expect(of(then)).toEqual(of(now));
    });
  }
});

/** How each kind of element looks, but for the ad, which is another one each time. Runs in the page. */
function looksOf(): Record<string, string> {
  const looks: Record<string, string> = {};
  const nameOf = (element: Element) =>
    [element.localName, ...element.classList].join('.').replace(/\d+/g, '');
  for (const element of document.querySelectorAll('body :not(.ad, .ad *)')) {
    const style = getComputedStyle(element);
    const { position, backgroundColor, color, borderTopWidth, fontSize } = style;
    looks[`${nameOf(element.parentElement!)} > ${nameOf(element)}`] ??=
      `${position}, ${color} on ${backgroundColor}, ${fontSize}, border ${borderTopWidth}`;
  }
  return looks;
}

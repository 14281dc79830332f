import { cp, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startDemo, type Demo } from '../demo/server';
import { expect, loginOf, test as base } from './fixtures';
import { screens } from './screens';
import { WebKit, type WebKitPage } from './webkit-driver';

base.skip(!WebKit.isInstalled, 'This machine has no WebKit.');

/** A test gets a phone that shows the worker's demo in WebKit, and fails on an error in the page. */
const test = base.extend<{ phone: WebKitPage }, { webkit: WebKit }>({
  webkit: [
    async ({}, use) => {
      const webkit = await WebKit.start();
      await use(webkit);
      webkit.stop();
    },
    { scope: 'worker' },
  ],
  demo: [
    async ({}, use) => {
      const page = await mkdtemp(join(tmpdir(), 'page-'));
      await cp('dist/browser', page, { recursive: true });
      const index = join(page, 'index.html');
      const html = await readFile(index, 'utf8');
      await writeFile(index, html.replace('<base', '<script src="/prepare.js"></script>$&'));
      await writeFile(join(page, 'prepare.js'), `(${prepare})()`);
      const demo = await startDemo({ port: 0, quiet: true, page });
      await use(demo);
      await demo.close();
      await rm(page, { recursive: true });
    },
    { scope: 'worker' },
  ],
  phone: async ({ webkit }, use, testInfo) => {
    const phone = await webkit.open();
    await use(phone);
    if (testInfo.errors.length > 0) {
      const path = testInfo.outputPath('screen.png');
      await phone.screenshot(path);
      testInfo.attachments.push({ name: 'screen', path, contentType: 'image/png' });
    }
    await phone.close();
  },
  faultless: async ({ phone }, use) => {
    await use();
    expect(await phone.run(() => sessionStorage['faults'])).toBe('Faults:');
  },
});

/** Runs before the page's own scripts. */
function prepare(): void {
  // Some of what the page does is for iPhones only.
  Object.defineProperty(navigator, 'platform', { value: 'iPhone' });
  const rel = Object.getOwnPropertyDescriptor(HTMLLinkElement.prototype, 'rel')!;
  const set = function (this: HTMLLinkElement, kind: string) {
    if (kind !== 'modulepreload' || !sessionStorage['isBeforeIOS17']) rel.set!.call(this, kind);
  };
  Object.defineProperty(HTMLLinkElement.prototype, 'rel', { ...rel, set });
  // WebKit's driver does not tell what a page throws.
  sessionStorage['faults'] ??= 'Faults:';
  const keep = (fault: unknown) => (sessionStorage['faults'] += `\n${fault}`);
  addEventListener('error', ({ message }) => keep(message));
  addEventListener('unhandledrejection', ({ reason }) => keep(reason));
}

const textOf = (phone: WebKitPage) => phone.run(() => document.body.innerText);
const expectText = (phone: WebKitPage, text: string) =>
  expect.poll(() => textOf(phone)).toContain(text);

test('a newcomer accepts the terms, closes the alerts, asks and answers', async ({
  phone,
  demo,
}) => {
  await phone.go(`${demo.url}/members`);
  await phone.type('Email Address', 'tom@example.com');
  await phone.tap('Confirm');
  await phone.type('Password', 'demo1234');
  await phone.tap('Login');
  await phone.tap('Accept');
  await expectText(phone, 'See you soon!');

  await phone.go(`${demo.url}/demo`);
  await phone.tap('Close');
  await phone.tap('Ask a question');
  await phone.tap('Ask A Question');
  await phone.type('Type a question', 'Does it wait for dogs?');
  await phone.tap('Submit');
  await expectText(phone, 'Your question has been submitted');
  const notice = await phone.run(() => document.querySelector('.tx-toast')!.clientHeight);
  expect(notice, 'as high as its text').toBeLessThan(100);

  await phone.go(`${demo.url}/demo/poll/9`);
  await phone.tap('The people');
  await phone.tap('Submit');
  await expectText(phone, '2 of 5');
});

test('an event that "back" shows again goes on, however early it was left', async ({
  phone,
  demo,
  controls,
}) => {
  await phone.go(`${demo.url}/demo/session/11`);
  for (const title of ['Moved to the garden', 'Moved to the roof']) {
    await phone.go(`${demo.url}/assets/icon.png`);
    await phone.back();
    await expect(async () => {
      await controls.tell('demo', 'session.update', { id: 11, title });
      expect(await textOf(phone)).toContain(title);
    }).toPass({ timeout: 10_000 });
  }
});

/** Opens a page of the demo by its address, the alerts read. */
async function open(phone: WebKitPage, demo: Demo, path: string, user?: string): Promise<void> {
  const login = user && (await loginOf(demo, user, path.split('/')[1]!));
  await phone.go(`${demo.url}/assets/icon.png`);
  await phone.run((record) => {
    localStorage.setItem('alert:read', '[1,2,3,4,5,6,7,8]');
    if (record) localStorage.setItem('tx-token', record);
  }, login);
  await phone.go(demo.url + path);
}

test('a live stream that may not play by itself starts with one tap', async ({ phone, demo }) => {
  await open(phone, demo, '/demo/stream/7');
  const video = () =>
    phone.run(() => {
      const { paused, readyState } = document.querySelector('video') ?? { readyState: 0 };
      return readyState > 0 && (paused ? 'waits' : 'plays');
    });
  await expect.poll(video).toBe('waits');
  await phone.tap('Go to live stream');
  await expect.poll(video).toBe('plays');
});

test('the scripts of all screens come before their first tap, on older iPhones, too', async ({
  phone,
  demo,
}) => {
  const scripts = (await (await fetch(`${demo.url}/scripts.json`)).json()) as string[];
  for (const isOld of [false, true]) {
    await phone.go(`${demo.url}/assets/icon.png`);
    if (isOld) await phone.run(() => (sessionStorage['isBeforeIOS17'] = 'true'));
    await phone.go(`${demo.url}/demo`);
    const lacking = () =>
      phone.run((files) => {
        const names = performance.getEntriesByType('resource').map(({ name }) => name);
        return files.filter((file) => !names.includes(`${location.origin}/${file}`));
      }, scripts);
    await expect.poll(lacking, { timeout: 30_000 }).toEqual([]);
  }
});

for (const [screen, path, user] of screens) {
  test(`the ${screen} screen opens and fits`, async ({ phone, demo }) => {
    await open(phone, demo, path, user);
    await expect.poll(() => phone.run(() => !!document.querySelector('main h1'))).toBe(true);
    await phone.rest();
    if (process.env['LOOKS']) await phone.screenshot(`.tmp/looks/${screen} webkit.png`);
    const overflow = await phone.run(() => {
      const place = document.querySelector('main ui-view')!;
      return place.scrollWidth - place.clientWidth;
    });
    expect(overflow, 'pixels that stick out').toBeLessThanOrEqual(0);
  });
}

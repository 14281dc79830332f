import type { Locator, Page } from '@playwright/test';
import { fileURLToPath } from 'node:url';
import { make, type Platform } from '../native/make';
import { alertsRead, expect, readCopies, signIn, test as base } from './fixtures';
import { ORIGIN, Phone } from './phone';

interface Phones {
  /** The projects of the demo build, each made once. */
  projects: (platform: Platform) => string;
}

const test = base.extend<{ phoneOf: (platform: Platform) => Phone }, Phones>({
  projects: [
    async ({ demo }, use, { parallelIndex }) => {
      const settings = await (await fetch(`${demo.url}/assets/data/appConfig.json`)).json();
      const made = new Map<Platform, string>();
      await use((platform) => {
        const path = `../.tmp/phones/${parallelIndex}-${platform}`;
        const folder = fileURLToPath(new URL(path, import.meta.url));
        const project = made.get(platform) ?? make({ build: 'demo', platform, folder, settings });
        made.set(platform, project);
        return project;
      });
    },
    { scope: 'worker' },
  ],
  phoneOf: async ({ page, projects }, use) =>
    use((platform) => new Phone(page, projects(platform), platform)),
  storageState: alertsRead(ORIGIN),
  // The page and the demo have different addresses of this machine.
  permissions: ['local-network-access'],
});

const tile = (page: Page) => page.getByRole('button', { name: 'Speakers' });
const pictureOf = (page: Page) =>
  page.locator('.widget-height', { has: tile(page) }).locator('img');
const session = (page: Page) => page.getByRole('heading', { name: 'The fifteen-year street' });

/** Answers the login of a private event. */
async function enter(page: Page): Promise<void> {
  await page.getByLabel('Email Address').fill('ann@example.com');
  await page.getByLabel('Email Address').press('Enter');
  await page.getByLabel('Password').fill('demo1234');
  await page.getByLabel('Password').press('Enter');
}

/** Waits until a picture can be seen: it has a size then. */
async function expectPicture(picture: Locator, source: RegExp): Promise<void> {
  await expect(picture).toHaveAttribute('src', source);
  await expect(picture).not.toHaveJSProperty('naturalWidth', 0);
}

for (const platform of ['android', 'ios'] as const) {
  /** An iPhone opens addresses of the web in its browser. */
  const site = platform === 'ios' ? 'app.tarvix.demo://' : 'https://txevent.example/';

  test.describe(platform, () => {
    // In one worker, which makes the platform's project.
    test.describe.configure({ mode: 'default' });

    test('the event opens with its pictures, the next time without a network, too', async ({
      context,
      page,
      phoneOf,
    }) => {
      const phone = phoneOf(platform);
      await phone.start();
      const picture = pictureOf(page);
      await expectPicture(picture, /^http.*speakers/);
      await expect.poll(() => page.evaluate(readCopies)).toHaveProperty('demo');
      await expect
        .poll(() => [...phone.files.values()].filter((file) => file.length > 0).length)
        .toBeGreaterThan(10);

      await context.setOffline(true);
      await phone.restart();
      await expectPicture(picture, /^blob:/);
    });

    test('a photo is taken and sent', async ({ demo, page, phoneOf }) => {
      await signIn(page, demo);
      const phone = phoneOf(platform);
      const photo = await (await page.request.get(`${demo.url}/img/Morrowfield.png`)).body();
      phone.files.set('photo.png', photo);
      await phone.start();
      await phone.go('/demo/modules/36');
      await page.getByRole('button', { name: 'Add photo' }).click();
      await page.getByRole('button', { name: 'Take Photo' }).click();
      const form = page.locator('tx-feed-post-submit');
      await expectPicture(form.locator('.photo img'), /./);
      await form.locator('[type=submit]').click();
      await expectPicture(page.locator('tx-feed-post .photo img').first(), /store/);
    });

    test('links open their screens: the one that starts the app, others, and those in texts', async ({
      page,
      phoneOf,
    }) => {
      const phone = phoneOf(platform);
      const link = 'app.tarvix.demo://open-session?id=11&targetAppUrl=demo';
      phone.link = link;
      await phone.start();
      await expect(session(page)).toBeVisible();
      await phone.follow(`${site}demo/modules/10`);
      await page.getByRole('button', { name: 'House rules' }).click();
      const dialog = page.getByRole('dialog', { name: 'Action Popup' });
      await expect(dialog).toBeVisible();
      await phone.follow(link);
      await expect(session(page)).toBeVisible();
      await expect(dialog).toBeHidden();
      await phone.follow(`${site}demo/modules/13`);
      await page.getByRole('link', { name: 'programme', exact: true }).click();
      await expect(page).toHaveURL(/modules\/20\/agenda/);
      expect(phone.opened).toEqual([]);
    });

    test('a link’s token signs a visitor in, and nobody who is signed in out', async ({
      controls,
      demo,
      page,
      phoneOf,
    }) => {
      const provider = await page.request.get(`${demo.url}/pages/sign-on.html?app=members`);
      const [token] = /(?<=sso_token=)[\w-]+/.exec(await provider.text())!;
      const phone = phoneOf(platform);
      phone.link = `${site}members`;
      await phone.start();
      await expect(page.getByLabel('Email Address')).toBeVisible();
      await phone.follow(`${site}members?sso_token=${token}`);
      await expect(page.getByRole('heading', { name: 'Welcome' })).toBeVisible();

      await phone.follow(`${site}members/login?redirect=%2Fdemo%3Fsso_token%3Dother`);
      await expect(tile(page)).toBeVisible();
      const asked = (await controls.requests()).map(({ path }) => path);
      expect(asked.filter((path) => path.includes('exchange-token'))).toHaveLength(1);
      await phone.go('/members');
      await expect(page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
    });

    test('a link that waits for a sign-in opens then, and "back" leads on from there', async ({
      page,
      phoneOf,
    }) => {
      const phone = phoneOf(platform);
      phone.link = `${site}members`;
      await phone.start();
      await expect(page.getByLabel('Email Address')).toBeVisible();
      await phone.follow('app.tarvix.demo://open-session?id=3&targetAppUrl=members');
      await expect(page).toHaveURL(/redirect/);
      await enter(page);
      const session = page.getByRole('heading', { name: 'Where shall we meet next year?' });
      await expect(session).toBeVisible();
      await page.goBack();
      await expect(page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
    });

    test('an identity provider’s window signs in, and leads on to what was asked for', async ({
      demo,
      page,
      phoneOf,
    }) => {
      const provider = await page.request.get(`${demo.url}/pages/sign-on.html?app=members`);
      const [path] = /\/sso-complete\?token=[\w-]+/.exec(await provider.text())!;
      const phone = phoneOf(platform);
      phone.link = `${site}members/people/3`;
      phone.signsOnWith = demo.url + path;
      await phone.start();
      await page.getByRole('button', { name: 'Acme ID' }).click();
      await expect(page.getByRole('heading', { name: 'Ngozi' })).toBeVisible();
    });

    test('a link to a document opens it: one that starts the app, and one that waits for a sign-in', async ({
      controls,
      page,
      phoneOf,
    }) => {
      const named = { id: 5, name: 'Of the same id', file: '/other' };
      await controls.publish('members', 'appdocument.create', named);
      await controls.fault({ path: 'users/get-download-token/', delay: 1000 });
      const phone = phoneOf(platform);
      const link = 'app.tarvix.demo://open-document?id=5&targetAppUrl=demo';
      const file = expect.stringMatching(/demo\/documents\/5\/download/);
      phone.link = link;
      await phone.start();
      await expect.poll(() => phone.opened).toEqual([file]);
      await phone.follow('app.tarvix.demo://open-document?id=1&targetAppUrl=members');
      await enter(page);
      await expect(page.getByRole('heading', { name: 'Welcome' })).toBeVisible();
      await expect.poll(() => phone.opened).toHaveLength(2);
      expect((await page.request.get(phone.opened[1]!)).headers()['content-type']).toContain('pdf');
      await phone.go('/members/modules/23');
      await expect(page.getByText(named.name)).toBeVisible();
      await phone.follow(link);
      await expect.poll(() => phone.opened[2]).toEqual(file);
    });

    test('an organiser’s page finds pictures elsewhere, and the phone’s browser sends its forms', async ({
      context,
      controls,
      page,
      phoneOf,
    }) => {
      const phone = phoneOf(platform);
      const asked: string[] = [];
      await context.route(/elsewhere.test/, (route) => {
        asked.push([route.request().url(), route.request().postData()].join(' ').trim());
        return route.fulfill({ body: 'Thank you' });
      });
      await phone.start();
      await phone.go('/demo/modules/13');
      await expect(page.locator('.tx-rich-text')).toBeVisible();
      const html = `<img src="//elsewhere.test/1"><img srcset="/x, //elsewhere.test/2 9x">
        <video poster="//elsewhere.test/3"></video><iframe src="//elsewhere.test/4"></iframe>
        <p style="background: url('//elsewhere.test/5')" class="here">// here</p>
        <style>.here::before { content: url(//elsewhere.test/6) }</style>
        <form action="//elsewhere.test/get?a=1"><input name="b" value="ü &"><button>Find</button></form>
        <form action="//elsewhere.test/post" method="post"><textarea name="action">"1"\n2</textarea>
          <input type="file" name="file"><button name="submit" value="yes">Send</button></form>`;
      await controls.publish('demo', 'htmlmodule.update', { id: 3, module: 13, html });
      const pictures = [1, 2, 3, 4, 5, 6].map((name) => `https://elsewhere.test/${name}`);
      await expect.poll(() => asked.toSorted()).toEqual(pictures);

      await page.getByRole('button', { name: 'Find' }).click();
      await page.getByRole('button', { name: 'Send' }).click();
      await expect.poll(() => phone.opened).toHaveLength(2);
      const [found, sent] = phone.opened;
      expect(found).toBe('https://elsewhere.test/get?b=%C3%BC+%26');
      const browser = await context.newPage();
      await browser.goto(sent!);
      await expect(browser.getByText('Thank you')).toBeVisible();
      expect(asked.at(-1)).toBe(
        'https://elsewhere.test/post action=%221%22%0D%0A2&file=&submit=yes',
      );
      await expect(page.getByText('// here')).toBeVisible();
    });

    test('a phone that is late to report ready opens its event', async ({ page, phoneOf }) => {
      const phone = phoneOf(platform);
      phone.readyAfter = 4000;
      await phone.start();
      await expect(tile(page)).toBeVisible();
    });

    test('a phone whose files never answer shows the event and its pictures', async ({
      page,
      phoneOf,
    }) => {
      const phone = phoneOf(platform);
      phone.files.set('backuptoken.json', Buffer.from('{}'));
      phone.readsFiles = false;
      await phone.start();
      await expectPicture(pictureOf(page), /^http.*speakers/);
    });

    test('a link opens an event in the build for all events, which then remembers it', async ({
      page,
      phoneOf,
    }) => {
      const phone = phoneOf(platform);
      phone.identifier = 'app.tarvix.container';
      phone.link = `${site.replace('demo', 'container')}demo`;
      await phone.start();
      await expect(tile(page)).toBeVisible();
      phone.link = undefined;
      await phone.restart();
      await expect(tile(page)).toBeVisible();
      // A visit to another one changes nothing.
      await phone.follow(`${site.replace('demo', 'container')}lastyear`);
      await expect(page).toHaveTitle(/last year/);
      await phone.restart();
      await expect(tile(page)).toBeVisible();
    });

    test('a link to an event that is gone says so, and leads back', async ({ page, phoneOf }) => {
      const phone = phoneOf(platform);
      await phone.start();
      await expect(tile(page)).toBeVisible();
      await phone.follow(`${site}gone/session/1`);
      await expect(page.getByRole('heading')).toHaveText(/can't find what you are looking for/);
      await page.getByRole('button', { name: 'Take me home' }).click();
      await expect(tile(page)).toBeVisible();
      // The screen for codes belongs to another build.
      await phone.go('/demo/modules/20');
      await expect(tile(page)).toBeHidden();
      await phone.follow(`${site}container`);
      await expect(tile(page)).toBeVisible();
    });

    if (platform === 'ios') {
      test('bars stay clear of what the phone draws above and below the page', async ({
        context,
        demo,
        page,
        phoneOf,
      }) => {
        await signIn(page, demo);
        const phone = phoneOf(platform);
        const insets = { top: 47, bottom: 34, left: 0, right: 0 };
        const devtools = await context.newCDPSession(page);
        await devtools.send('Emulation.setSafeAreaInsetsOverride', { insets });
        await phone.start();
        const end = page.viewportSize()!.height - insets.bottom;
        for (const path of ['session/11', 'chat/40', 'qanda/12', 'poll/9', 'people/3']) {
          await phone.go(`/demo/${path}`);
          await expect(page).toHaveURL(new RegExp(path));
          const lowest = page.locator(':is(.tx-foot, .tx-tab-bar) button:visible').last();
          const bottom = async () => {
            const { y, height } = (await lowest.boundingBox())!;
            return y + height;
          };
          await expect.poll(bottom, path).toBeLessThanOrEqual(end);
        }
        await page.getByRole('button', { name: 'Expand Menu' }).click();
        const banner = page.locator('tx-sidebar-left-banner img');
        await expect.poll(async () => (await banner.boundingBox())?.y).toBe(insets.top);
      });
      return;
    }

    for (const build of ['demo', 'container']) {
      test(`Android's "back" closes a dialog, then a screen, and leaves from the first one: ${build}`, async ({
        page,
        phoneOf,
      }) => {
        const phone = phoneOf('android');
        phone.identifier = `app.tarvix.${build}`;
        await phone.start();
        if (build === 'container') {
          await page.getByLabel('Enter Event Code').fill('demo');
          await page.getByRole('button', { name: 'Submit' }).click();
        }
        await page.getByRole('button', { name: 'House rules' }).click();
        const dialog = page.getByRole('dialog', { name: 'Action Popup' });
        await expect(dialog).toBeVisible();
        expect(await phone.back()).toBe(true);
        await expect(dialog).toBeHidden();
        expect(await phone.back()).toBe(false);

        await tile(page).click();
        await expect(page.getByRole('heading', { name: 'Speakers' })).toBeVisible();
        expect(await phone.back()).toBe(true);
        await expect(tile(page)).toBeVisible();
        expect(await phone.back()).toBe(false);
      });
    }
  });
}

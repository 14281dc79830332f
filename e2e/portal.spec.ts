import { expect, test } from './fixtures';

test('a portal leads into its events and back', async ({ page }) => {
  await page.goto('/portal');
  const featured = page.locator('tx-portal-list-item-featured button');
  await expect(featured).toContainText('Forum');
  const room = () =>
    featured.evaluate((card) => {
      const [top, name] = [card, card.querySelector('strong')!].map(
        (part) => part.getBoundingClientRect().top,
      );
      return name! - top!;
    });
  await page.evaluate(() => (document.documentElement.style.fontSize = '200%'));
  expect(await room(), 'large letters have their room').toBeGreaterThan(0);
  await page.evaluate(() => (document.documentElement.style.fontSize = ''));

  await page.getByRole('button', { name: /Members’ Assembly/ }).click();
  await expect(page).toHaveURL(/\/portal\/portal-app\/30\/2$/);
  await expect(page.getByText('rice pudding')).toBeVisible();
  await page.getByRole('button', { name: 'Enter App' }).click();
  await expect(page).toHaveURL(/\/members\/login$/);
  await page.getByRole('button', { name: 'Back to Portal' }).click();
  await expect(page).toHaveURL(/\/portal\/modules\/30\/portal$/);

  await page.getByRole('searchbox').fill('forum');
  await expect(page.getByRole('button', { name: /Members/ })).toBeHidden();
  await page.getByRole('button', { name: 'All Events' }).click();
  await page.getByRole('button', { name: 'Past Events' }).click();
  await page.getByRole('button', { name: /last year/ }).click();
  await expect(page).toHaveURL(/\/lastyear\//);
});

test('the phone build for all events asks for a code once', async ({ page }) => {
  await page.addInitScript(() => {
    Object.assign(window, { cordova: {} });
    Object.assign(navigator, { appInfo: { identifier: 'app.tarvix.container' } });
    setTimeout(() => document.dispatchEvent(new Event('deviceready')), 100);
  });
  await page.goto('/');
  const code = page.getByLabel('Enter Event Code');
  await code.fill('nosuch');
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await expect(code).toHaveValue('');
  await code.fill(' Demo ');
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('button', { name: 'Speakers' })).toBeVisible();

  // The next launch goes straight back in.
  await page.goto('about:blank');
  await page.goto('/');
  await expect(page.getByRole('button', { name: 'Speakers' })).toBeVisible();
});

test('a link that the phone hands over waits for the sign-in of its event', async ({ page }) => {
  await page.addInitScript(() => {
    Object.assign(navigator, { appInfo: { identifier: 'app.tarvix.demo' } });
    Object.assign(window, {
      cordova: {},
      IonicDeeplink: {
        route: (_paths: object, open: (match: object) => void) =>
          setTimeout(() =>
            open({ $route: '/open-profile', $args: { id: '3', targetAppUrl: 'members' } }),
          ),
      },
    });
  });
  await page.goto('/');
  await page.getByLabel('Email Address').fill('ann@example.com');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByLabel('Password').fill('demo1234');
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await expect(page).toHaveURL(/members\/people\/3$/);
  await expect(page.getByRole('heading', { name: 'Ngozi' })).toBeVisible();
  await expect(
    page.getByRole('button', { name: 'Back', exact: true }),
    'to the login',
  ).toBeHidden();
  await page.goBack();
  await expect(page).toHaveURL(/demo\/modules\/10\/widget$/);
});

import { expect, signIn, test } from './fixtures';

test('an attendee reads the event in Arabic, also after the next start', async ({
  page,
  demo,
  controls: _,
}) => {
  const asked = new Set<string | undefined>();
  page.on('request', (request) => {
    if (request.url().includes('/sessions/')) asked.add(request.headers()['accept-language']);
  });
  await signIn(page, demo);
  await page.goto('/demo');
  await page.getByRole('button', { name: 'Profile' }).click();
  await page.getByRole('button', { name: 'Change Language' }).click();
  const choice = page.getByLabel('Select Language');
  await expect(choice.locator('option:checked')).toHaveText('English');
  await choice.selectOption('العربية');
  asked.clear();
  await page.getByRole('button', { name: 'Select', exact: true }).click();
  await expect(page.getByText('App Language Changed')).toBeVisible();
  expect([...asked]).toEqual(['ar']);
  await expect(page).toHaveURL(/modules/);

  for (const start of ['this', 'the next']) {
    if (start === 'the next') await page.reload();
    await expect(page.locator('html')).toHaveAttribute('lang', 'ar');
    await expect(page.locator('tx-app-layout-body')).toHaveCSS('direction', 'rtl');
  }
});

test('a title of one long word, as in German, stays on a phone’s page', async ({ page, demo }) => {
  const word = 'Donaudampfschifffahrtselektrizitätenhauptbetriebswerk';
  await signIn(page, demo);
  await page.route('**/api/**', async (route) => {
    const response = await route.fetch();
    const body = (await response.text()).replace(
      /"(title|name|text|company_name|location_name)":"(?=[A-Z][a-z])/g,
      `$&${word} `,
    );
    await route.fulfill({ response, body });
  });
  for (const path of [
    'session/11',
    'company/1',
    'poll/9',
    'live-polling/3',
    'qanda/12',
    'meetings/detail/54',
    'search?search=street',
    'infobooth/14',
  ]) {
    await page.goto(`/demo/${path}`);
    await expect(page.locator('main').getByText(word).first()).toBeVisible();
    const tooWide = await page.locator('main *').evaluateAll((all) =>
      all
        .filter((one) => getComputedStyle(one).overflowX === 'auto')
        .filter((one) => one.scrollWidth > one.clientWidth)
        .map((one) => one.className),
    );
    expect([path, tooWide]).toEqual([path, []]);
  }
});

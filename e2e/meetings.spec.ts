import { expectAccessible } from './accessibility';
import { expect, signIn, test } from './fixtures';

test('two people agree on a meeting, each step live on the other one’s screen', async ({
  page: ann,
  browser,
  demo,
  controls,
}) => {
  test.slow();
  const ben = await (await browser.newContext({ baseURL: demo.url })).newPage();
  await signIn(ben, demo, 'ben');
  await ben.goto('/demo');
  const notice = ben.getByRole('button', { name: 'You have pending meeting requests' });
  /** What comes while a screen stands, pushes nothing away there. */
  const seeNotice = () =>
    expect(async () => {
      for (const name of ['My Profile', 'My Notes']) {
        await ben.getByRole('button', { name: 'Show Profile' }).click();
        await ben.getByRole('button', { name }).click();
      }
      await expect(notice).toBeVisible({ timeout: 1000 });
    }).toPass();
  await seeNotice();
  await ben.getByRole('button', { name: 'Close' }).click();

  await ann.goto('/demo/meetings');
  await ann.getByLabel('Email Address').fill('ann@example.com');
  await ann.getByRole('button', { name: 'Confirm' }).click();
  await ann.getByLabel('Password').fill('demo1234');
  await ann.getByRole('button', { name: 'Login', exact: true }).click();
  await expect(ann).toHaveURL(/meetings\/manage$/);
  await ann.goto('/demo/people/9');
  await ann.getByRole('button', { name: 'Meet' }).click();
  await ann.locator('.day').last().click();

  const bar = ann.locator('section', { has: ann.getByRole('heading', { name: 'Coffee bar' }) });
  await expect(bar.getByRole('button', { name: '13:00' })).toBeDisabled();
  await expectAccessible(ann);
  await bar.getByRole('button', { name: '14:00' }).click();
  await ann.getByLabel('Meeting title').fill('Chestnuts');
  await ann.getByLabel('Type a message').fill('Shall we look at the trees?');
  await expectAccessible(ann);
  await ann.getByRole('button', { name: 'Next' }).click();
  await expectAccessible(ann);
  const detail = 'Ben has just promised that time';
  await controls.fault({
    method: 'POST',
    path: 'apps/demo/meetings/create/',
    status: 409,
    body: { detail },
    times: 1,
  });
  await ann.getByRole('button', { name: 'Send Request' }).click();
  await expect(ann.getByText(detail)).toBeVisible();
  await expect(ann.getByRole('button', { name: 'Next' })).toBeDisabled();
  await bar.getByRole('button', { name: '14:30' }).click();
  await ann.getByRole('button', { name: 'Next' }).click();
  await expect(ann.getByText('Shall we look at the trees?')).toBeVisible();
  await ann.getByRole('button', { name: 'Send Request' }).click();
  await ann.getByRole('button', { name: 'Chestnuts' }).click();

  await seeNotice();
  await notice.click();
  await ben.getByRole('button', { name: 'Chestnuts' }).click();
  await ben.getByRole('button', { name: 'Request changes' }).click();
  await ben.locator('.day').last().click();
  await ben.getByRole('button', { name: '16:30' }).first().click();
  await ben.getByRole('button', { name: 'Next' }).click();
  await ben.getByRole('button', { name: 'Send Request' }).click();
  await expect(ben.getByText('You have requested changes')).toBeVisible();

  await ann.getByRole('button', { name: 'View' }).click();
  await ann.getByText('16:30-17:00').click();
  await expectAccessible(ann);
  await ann.getByRole('button', { name: 'Save' }).last().click();
  for (const page of [ann, ben]) {
    await expect(page.getByText('2/2')).toBeVisible();
    await expect(page.getByText('16:30-17:00')).toBeVisible();
  }

  await ann.getByRole('button', { name: 'Cancel' }).click();
  await ann.getByRole('button', { name: 'Yes' }).click();
  for (const page of [ann, ben]) {
    await expect(page.getByText('This meeting has been cancelled')).toBeVisible();
  }
});

test('“back” goes through the steps of a meeting, and past them once it is sent', async ({
  page,
  demo,
}) => {
  await signIn(page, demo);
  await page.goto('/demo/people/9');
  await page.getByRole('button', { name: 'Meet', exact: true }).click();
  await page.locator('.day').last().click();
  await page.getByRole('button', { name: '14:00' }).first().click();
  await page.getByLabel('Meeting title').fill('Chestnuts');
  await page.getByRole('button', { name: 'Next' }).click();
  const arrow = page.locator('tx-navbar').getByRole('button', { name: 'Back' });
  await arrow.click();
  await expect(page.getByLabel('Meeting title')).toHaveValue('Chestnuts');
  await arrow.click();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Send Request' }).click();
  await page.getByRole('button', { name: 'Chestnuts' }).click();

  // A change stays one after a reload, and may keep the time.
  await page.getByRole('button', { name: 'Change details' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.reload();
  await page.locator('.day').last().click();
  await page.getByRole('button', { name: '14:00' }).last().click();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Send changes' }).click();
  await expect(page).toHaveURL(/meetings\/detail/);
  await page.goBack();
  await expect(page).toHaveURL(/meetings\/manage$/);
  await page.goBack();
  await expect(page).toHaveURL(/people\/9$/);
});

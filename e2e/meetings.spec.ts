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
  await controls.fault({
    method: 'POST',
    path: 'apps/demo/meetings/create/',
    status: 409,
    times: 1,
  });
  await ann.getByRole('button', { name: 'Send Request' }).click();
  await expect(ann.locator('.tx-toast')).toBeVisible();
  await expect(ann.getByText('Shall we look at the trees?')).toBeVisible();
  await expectAccessible(ann);
  await ann.getByRole('button', { name: 'Send Request' }).click();
  await ann.getByRole('button', { name: 'Chestnuts' }).click();

  await ben.getByRole('button', { name: 'You have pending meeting requests' }).click();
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
  await ann.getByRole('button', { name: 'OK' }).click();
  for (const page of [ann, ben]) {
    await expect(page.getByText('This meeting has been cancelled')).toBeVisible();
  }
});

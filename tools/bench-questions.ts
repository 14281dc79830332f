import { chromium } from '@playwright/test';
import { startDemo } from '../demo/server';
import { signIn } from '../e2e/fixtures';

/**
 * npm run bench:questions: how a board of 500 questions bears 200 votes in 10 seconds, in a browser that is 4 times
 * slower than this machine. Meanwhile an attendee taps; in the end every vote must be counted and the order be right.
 */
const SLOWDOWN = 4;
const AIM = 100;
const VOTES = 200;
const SECONDS = 10;

const demo = await startDemo({ port: 0, quiet: true });
const browser = await chromium.launch({
  executablePath: process.env['CHROMIUM'] ?? '/usr/bin/chromium',
});
const page = await browser.newPage({ viewport: { width: 390, height: 844 }, hasTouch: true });
await signIn(page, demo, 'ann', 'large');
await page.addInitScript(() => {
  const taps: number[] = [];
  Object.assign(globalThis, { taps });
  // The browser itself tells how long a tap waited for the next frame.
  new PerformanceObserver((events) => {
    for (const { name, duration } of events.getEntries()) if (name === 'click') taps.push(duration);
  }).observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit);
});

await page.goto(`${demo.url}/large/qanda/12`);
const rows = page.locator('.tx-question');
await rows.first().waitFor();
const area = page.locator('.questions');
// Down to the last page of them.
while (await page.locator('tx-next-page [role=status]').count()) {
  await area.evaluate((element) => (element.scrollTop = element.scrollHeight));
  await page.waitForTimeout(100);
}
await area.evaluate((element) => (element.scrollTop = 0));
// The rest of the event arrives behind the screen, and is then written to the device.
await page.waitForLoadState('networkidle');
await page.waitForTimeout(8000);
const devtools = await page.context().newCDPSession(page);
await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });

async function vote(number: number): Promise<void> {
  const question = ((number * 31) % 500) + 1;
  const answer = await fetch(`${demo.url}/api/apps/large/qanda-questions/${question}/vote/`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ app: 'large', question, anonymous_id: `visitor-${number}` }),
  });
  if (!answer.ok) throw new Error(`A vote was refused: ${answer.status}`);
}

const ask = page.getByRole('button', { name: 'Ask A Question' });
const close = page.getByRole('button', { name: 'Close' });
let isOver = false;
const tapping = (async () => {
  for (let turn = 0; !isOver; turn++) {
    await (turn % 2 ? close : ask).tap();
    await page.waitForTimeout(400);
  }
})();
for (let number = 0; number < VOTES; number++) {
  await vote(number);
  await new Promise((resolve) => setTimeout(resolve, (SECONDS * 1000) / VOTES - 2));
}
const end = Date.now();
isOver = true;
await tapping;

const answer = await fetch(
  `${demo.url}/api/apps/large/qanda-questions/table/?qanda=12&ordering=-num_votes,-created&limit=500`,
);
const { results } = (await answer.json()) as { results: { text: string; num_votes: number }[] };
const expected = results.slice(0, 12).map(({ num_votes }) => String(num_votes));
const shown = async () => (await rows.locator('strong').allTextContents()).slice(0, 12);
while (String(await shown()) !== String(expected)) {
  if (Date.now() - end > 10_000) throw new Error(`Wrong: ${await shown()}, not ${expected}`);
  await page.waitForTimeout(50);
}
console.log(`right order  ${Date.now() - end} ms after the last vote`);
const taps = await page.evaluate(() => (globalThis as unknown as { taps: number[] }).taps);
taps.sort((a, b) => a - b);
const median = taps[Math.floor(taps.length / 2)]!;
const mark = median < AIM ? 'good' : `more than ${AIM} ms`;
console.log(`a tap        ${median} ms (${taps[0]} to ${taps.at(-1)} ms): ${mark}`);
if (median >= AIM) process.exitCode = 1;

await browser.close();
await demo.close();

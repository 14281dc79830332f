import { expect, signIn, test } from './fixtures';
import { screens } from './screens';

/** A crowded one (3 Mbit/s), on which a screen's parts arrive one by one. */
const NETWORK = {
  offline: false,
  latency: 250,
  downloadThroughput: 375_000,
  uploadThroughput: 375_000,
};

const sizes = { phone: { width: 390, height: 844 }, wide: { width: 1280, height: 800 } };

/** By then the event's lists and pictures have come, too. */
const UNTIL_WHOLE = 4000;

for (const [screen, path, user] of screens) {
  test(`the ${screen} screen moves nothing under a finger`, async ({ browser, demo }) => {
    const open = async ([size, viewport]: [string, (typeof sizes)['phone']]) => {
      // Each on a device of its own, which is new to the event.
      const context = await browser.newContext({ viewport });
      const page = await context.newPage();
      if (user) await signIn(page, demo, user, path.split('/')[1]);
      const devtools = await context.newCDPSession(page);
      await devtools.send('Network.emulateNetworkConditions', NETWORK);
      await page.goto(path);
      await expect(page.locator('main ui-view > *').last()).toBeVisible();
      await page.waitForTimeout(UNTIL_WHOLE);
      const { moved, score } = await page.evaluate(readShifts);
      expect(score, `${size}: ${moved.join('\n')}`).toBeLessThanOrEqual(0.1);
      await context.close();
    };
    // Side by side: nearly all of the time is waiting.
    await Promise.all(Object.entries(sizes).map(open));
  });
}

interface LayoutShift extends PerformanceEntry {
  value: number;
  hadRecentInput: boolean;
  sources: { node: Node | null }[];
}

/**
 * The browser's own score, the worst burst of shifts: one ends after a second without any, or after five. Runs in the
 * page.
 */
function readShifts(): { score: number; moved: string[] } {
  const observer = new PerformanceObserver(() => undefined);
  observer.observe({ type: 'layout-shift', buffered: true });
  const moved: string[] = [];
  let score = 0;
  let burst = { start: -Infinity, end: -Infinity, value: 0 };
  for (const shift of observer.takeRecords() as LayoutShift[]) {
    if (shift.hadRecentInput) continue;
    const { startTime: time, value } = shift;
    const goesOn = time - burst.end < 1000 && time - burst.start < 5000;
    if (!goesOn) burst = { start: time, end: time, value: 0 };
    burst.end = time;
    burst.value += value;
    score = Math.max(score, burst.value);
    const names = shift.sources.map(({ node }) => node?.nodeName.toLowerCase() ?? 'removed');
    moved.push(`${value.toFixed(3)} after ${Math.round(time)} ms: ${names.join(', ')}`);
  }
  return { score, moved };
}

import { chromium, type Locator } from '@playwright/test';
import { startDemo } from '../demo/server';
import { signIn } from '../e2e/fixtures';

/**
 * npm run bench:lists: how long attendees wait in long lists, in a browser that is 4 times slower than this machine.
 * Each time ends with the first painted frame that shows what was asked for; for scrolling it is the longest time
 * between two frames.
 */
const SLOWDOWN = 4;
const AIM = 100;
const RUNS = 9;
/** The search waits for a pause in typing before it starts. */
const PAUSE = 250;

type Cause = 'tap' | 'key' | 'answer' | 'scroll';

declare global {
  /** Waits for the list to change, and gives the time from its cause to the frame that shows it. */
  var watchList: (element: string, cause: Cause) => Promise<number>;
}

const demo = await startDemo({ port: 0, quiet: true });
const browser = await chromium.launch({
  executablePath: process.env['CHROMIUM'] ?? '/usr/bin/chromium',
  args: ['--disable-background-networking', '--disable-component-update', '--disable-sync'],
});
const page = await browser.newPage({ viewport: { width: 390, height: 844 }, hasTouch: true });
await signIn(page, demo, 'ann', 'large');
// The functions below reach the page with a mark that only this process knows.
await page.addInitScript('globalThis.__name = (named) => named');
await page.addInitScript(() => {
  performance.setResourceTimingBufferSize(2000);
  let tap: PerformanceEntry | undefined;
  let typed = 0;
  addEventListener('input', ({ timeStamp }) => (typed = timeStamp), true);
  // The browser itself tells how long a tap waited for the next frame.
  new PerformanceObserver((events) => {
    tap = events.getEntriesByName('click').at(-1) ?? tap;
  }).observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit);
  const answered = () =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).findLast(({ name }) =>
      name.includes('subscribe'),
    )!.responseEnd;

  const longestFrame = () =>
    new Promise<number>((resolve) => {
      let [longest, last] = [0, performance.now()];
      const end = last + 2000;
      requestAnimationFrame(function next() {
        const now = performance.now();
        longest = Math.max(longest, now - last);
        last = now;
        if (now < end) requestAnimationFrame(next);
        else resolve(longest);
      });
    });

  globalThis.watchList = async (element, cause) => {
    if (cause === 'scroll') return longestFrame();
    const list = document.querySelector(element)!;
    tap = undefined;
    await new Promise<void>((changed) => {
      const observer = new MutationObserver((changes) => {
        // A star that waits for its answer changes too.
        if (cause === 'answer' && !changes.some((c) => c.attributeName === 'aria-pressed')) return;
        observer.disconnect();
        changed();
      });
      observer.observe(list, { attributes: true, childList: true, subtree: true });
    });
    const changed = performance.now();
    // This is told between layout and painting, in the very frame that shows the change.
    await new Promise((laidOut) => new ResizeObserver(laidOut).observe(list));
    const painted = await new Promise<number>((resolve) => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => resolve(performance.now());
      port2.postMessage(undefined);
    });
    if (cause === 'key') return painted - typed;
    if (cause === 'answer') return painted - answered();
    while (!tap) await new Promise((later) => setTimeout(later, 20));
    const { startTime, duration } = tap;
    return startTime + duration >= changed ? duration : painted - startTime;
  };
});
const devtools = await page.context().newCDPSession(page);

type Step = (run: number) => Promise<unknown>;
interface List {
  name: string;
  path: string;
  element: string;
  measures: Measure[];
}
interface Measure {
  name: string;
  cause: Cause;
  before?: Step;
  act: Step;
  after?: Step;
}

/** A finger rests for a moment on what it taps. */
async function tap(target: Locator): Promise<void> {
  await target.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await target.boundingBox())!;
  const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await page.waitForTimeout(80);
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

const button = (name: string) => page.getByRole('button', { name, exact: true });
const search = page.getByRole('searchbox');

async function chooseFilter(): Promise<void> {
  await button('Filter').click();
  await page.getByRole('checkbox').first().click();
}

const findIn = (text: string): Measure => ({
  name: 'a search',
  cause: 'key',
  act: () => search.fill(text),
  after: () => search.fill(''),
});
const scroll: Measure = {
  name: 'scrolling',
  cause: 'scroll',
  before: () => page.mouse.move(200, 500),
  act: async (run) => {
    for (let step = 0; step < 30; step++) {
      await page.mouse.wheel(0, run % 2 ? -900 : 900);
      await page.waitForTimeout(50);
    }
  },
};

const lists: List[] = [
  {
    name: '2,000 sessions',
    path: 'modules/20/agenda/list',
    element: 'tx-agenda-list-beta',
    measures: [
      {
        name: 'another day',
        cause: 'tap',
        act: (run) =>
          page
            .getByRole('tab')
            .nth((run + 1) % 5)
            .click(),
      },
      {
        name: 'a filter',
        cause: 'tap',
        before: chooseFilter,
        act: () => tap(button('Save')),
        after: () => button('Clear').click(),
      },
      {
        name: 'no filter',
        cause: 'tap',
        before: () => chooseFilter().then(() => button('Save').click()),
        act: () => tap(button('Clear')),
      },
      findIn('trams'),
      { name: 'a star', cause: 'answer', act: (run) => tap(page.locator('.star').nth(run)) },
    ],
  },
  {
    name: '10,000 people',
    path: 'modules/25/people',
    element: 'tx-people-list-beta',
    measures: [findIn('soren'), scroll],
  },
  {
    name: '2,000 companies',
    path: 'modules/27/companies/list',
    element: 'vd-companies-list',
    measures: [findIn('lighting'), scroll],
  },
];

for (const { name, path, element, measures } of lists) {
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await page.goto(`${demo.url}/large/${path}`);
  await page.locator(`${element} li`).first().waitFor();
  // The rest of the event arrives behind the screen, and is then written to the device.
  await page.waitForLoadState('networkidle');
  await page.waitForTimeout(8000);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  console.log(`\n${name}`);
  for (const measure of measures) await run(element, measure);
}

await browser.close();
await demo.close();

async function run(element: string, { name, cause, before, act, after }: Measure): Promise<void> {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    await before?.(run);
    await page.waitForTimeout(PAUSE * 2);
    const time = page.evaluate(([list, what]) => watchList(list, what), [element, cause] as const);
    await act(run);
    times.push((await time) - (cause === 'key' ? PAUSE : 0));
    await after?.(run);
    await page.waitForTimeout(PAUSE * 2);
  }
  times.sort((a, b) => a - b);
  const median = Math.round(times[Math.floor(RUNS / 2)]!);
  const [fastest, slowest] = [times[0]!, times.at(-1)!].map(Math.round);
  const mark = median < AIM ? 'good' : `more than ${AIM} ms`;
  console.log(`${name.padEnd(12)} ${median} ms (${fastest} to ${slowest} ms): ${mark}`);
  if (median >= AIM) process.exitCode = 1;
}

import { chromium, type Locator } from '@playwright/test';
import { startDemo } from '../demo/server';
import { signIn } from '../e2e/fixtures';

/**
 * npm run bench:lists: how long attendees wait in long lists (2,000 sessions, 10,000 people, 2,000 companies, 500
 * questions that a hall votes on), in a browser that is 4 times slower than this machine. Each time ends with the first painted frame that shows what was
 * asked for; for scrolling it is the longest time between two frames. `npm run bench:lists agenda` measures one list.
 *
 * A new list is a row of `lists`: its address in the event "large", its element, and what people do there.
 */
const SLOWDOWN = 4;
const AIM = 100;
const RUNS = 9;
/** A search waits for a pause in typing before it starts. */
const PAUSE = 250;

/** What the waiting begins with: a tap, a typed text, or the answer to a request to that path. */
type Cause = 'tap' | 'key' | 'scroll' | `answer to ${string}`;

type Step = (run: number) => Promise<unknown>;
interface Measure {
  cause: Cause;
  /** Counts only changes of this attribute: something else changes earlier. */
  attribute?: string;
  before?: Step;
  act: Step;
  after?: Step;
}

interface LongList {
  address: string;
  element: string;
  measures: Record<string, Measure>;
}

interface Watched extends Pick<Measure, 'cause' | 'attribute'> {
  element: string;
}

declare global {
  /** Waits for a list to change, and gives the time from its cause to the frame that shows it. */
  var watchList: (watched: Watched) => Promise<number>;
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
  const answeredAt = (path: string) =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).findLast(({ name }) =>
      name.includes(path),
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

  globalThis.watchList = async ({ attribute, cause, element }) => {
    if (cause === 'scroll') return longestFrame();
    const list = document.querySelector(element)!;
    tap = undefined;
    await new Promise<void>((changed) => {
      const observer = new MutationObserver((changes) => {
        if (attribute && !changes.some((change) => change.attributeName === attribute)) return;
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
    if (cause !== 'tap') return painted - answeredAt(cause.slice('answer to '.length));
    while (!tap) await new Promise((later) => setTimeout(later, 20));
    const { startTime, duration } = tap;
    return startTime + duration >= changed ? duration : painted - startTime;
  };
});
const devtools = await page.context().newCDPSession(page);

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

const find = (text: string): Measure => ({
  cause: 'key',
  act: () => search.fill(text),
  after: () => search.fill(''),
});

const scroll: Measure = {
  cause: 'scroll',
  before: () => page.mouse.move(200, 500),
  act: async (run) => {
    for (let step = 0; step < 30; step++) {
      await page.mouse.wheel(0, run % 2 ? -900 : 900);
      await page.waitForTimeout(50);
    }
  },
};

const questions = page.locator('.tx-question');
let voting: Promise<void> | undefined;

/** 200 votes within 10 seconds. */
async function letTheHallVote(): Promise<void> {
  // Down to the last page of questions first.
  while (await page.locator('tx-next-page [role=status]').count()) {
    await page.locator('.questions').evaluate((area) => area.scrollTo(0, area.scrollHeight));
    await page.waitForTimeout(100);
  }
  await page.locator('.questions').evaluate((area) => area.scrollTo(0, 0));
  voting = (async () => {
    for (let voter = 0; voter < 200; voter++) {
      const question = ((voter * 31) % 500) + 1;
      await fetch(`${demo.url}/api/apps/large/qanda-questions/${question}/vote/`, {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify({ app: 'large', question, anonymous_id: `visitor-${voter}` }),
      });
      await new Promise((resolve) => setTimeout(resolve, 48));
    }
  })();
}

/** Every vote is counted, and the order is right. */
async function expectAllVotes(): Promise<void> {
  await voting;
  await page.waitForTimeout(2000);
  const path = 'api/apps/large/qanda-questions/table/?qanda=12&ordering=-num_votes,-created';
  const answer = await (await fetch(`${demo.url}/${path}`)).json();
  const results = answer.results as { num_votes: number }[];
  const shown = await questions.locator('strong').allTextContents();
  const expected = results.slice(0, 20).map(({ num_votes }) => String(num_votes));
  if (String(shown.slice(0, 20)) !== String(expected)) {
    throw new Error(`The votes stand at ${expected}, not at ${shown.slice(0, 20)}`);
  }
}

const lists: Record<string, LongList> = {
  agenda: {
    address: 'modules/20/agenda/list',
    element: 'tx-agenda-list-beta',
    measures: {
      'another day': {
        cause: 'tap',
        act: (run) =>
          page
            .getByRole('tab')
            .nth((run + 1) % 5)
            .click(),
      },
      'a filter': {
        cause: 'tap',
        before: chooseFilter,
        act: () => tap(button('Save')),
        after: () => button('Clear').click(),
      },
      'no filter': {
        cause: 'tap',
        before: () => chooseFilter().then(() => button('Save').click()),
        act: () => tap(button('Clear')),
      },
      'a search': find('trams'),
      'a star': {
        cause: 'answer to subscribe',
        attribute: 'aria-pressed',
        act: (run) => tap(page.locator('.star').nth(run)),
      },
    },
  },
  people: {
    address: 'modules/25/people',
    element: 'tx-people-list-beta',
    measures: { 'a search': find('ma'), scrolling: scroll },
  },
  companies: {
    address: 'modules/27/companies/list',
    element: 'vd-companies-list',
    measures: { 'a search': find('ma'), scrolling: scroll },
  },
  questions: {
    address: 'qanda/12',
    element: 'tx-qanda',
    measures: {
      'a tap while a hall votes': {
        cause: 'tap',
        attribute: 'aria-expanded',
        before: async (run) => (run === 0 ? letTheHallVote() : undefined),
        act: (run) => tap(button(run % 2 ? 'Close' : 'Ask A Question')),
        after: async (run) => (run === RUNS - 1 ? expectAllVotes() : undefined),
      },
    },
  },
  'search results': {
    address: 'search?search=a',
    element: 'tx-search-results',
    measures: {
      'all sessions': {
        cause: 'tap',
        act: () => tap(button('Show more').first()),
        after: searchAgain,
      },
      'all people': {
        cause: 'tap',
        act: () => tap(button('Show more').nth(1)),
        after: searchAgain,
      },
    },
  },
};

/** Folds the results up again. */
async function searchAgain(): Promise<void> {
  for (const text of ['no such thing', 'a']) {
    await search.fill(text);
    await search.press('Enter');
  }
}

async function measure(element: string, { cause, attribute, before, act, after }: Measure) {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    await before?.(run);
    await page.waitForTimeout(PAUSE * 2);
    const time = page.evaluate((watched) => watchList(watched), { attribute, cause, element });
    await act(run);
    times.push((await time) - (cause === 'key' ? PAUSE : 0));
    await after?.(run);
    await page.waitForTimeout(PAUSE * 2);
  }
  return times.sort((a, b) => a - b).map(Math.round);
}

const wanted = process.argv.slice(2);
for (const [name, { address, element, measures }] of Object.entries(lists)) {
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await page.goto(`${demo.url}/large/${address}`);
  await page.locator(`${element} [role=listitem]`).first().waitFor();
  // The rest of the event arrives behind the screen, and is then written to the device.
  await page.waitForLoadState('networkidle');
  await page.waitForTimeout(8000);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  for (const [what, how] of Object.entries(measures)) {
    const times = await measure(element, how);
    const median = times[Math.floor(RUNS / 2)]!;
    const mark = median < AIM ? 'good' : `more than ${AIM} ms`;
    const label = `${name}: ${what}`.padEnd(30);
    console.log(`${label} ${median} ms (${times[0]} to ${times.at(-1)} ms): ${mark}`);
    if (median >= AIM) process.exitCode = 1;
  }
}

await browser.close();
await demo.close();

/*
 * These Playwright tests break one thing at a time between a page and its server, such as an API
 * answer, a script, the socket, the storage or the whole network, and check what the page shows
 * and how it recovers. API requests are broken through controls.fault and healed by controls.mend,
 * scripts through page.route, the network through setOffline. A test usually waits for the
 * sentence about the connection, heals the fault, and then either repeats the tap or expects the
 * page to go on by itself. Where the page's own time limits matter, a fake clock is installed
 * before the page loads and then moved forward.
 */
import type { Page, Route, WebSocketRoute } from '@playwright/test';
import { expect, saveData, signIn, test } from './fixtures';

const PROGRAMME = '/demo/modules/20/agenda/list';
/**
 * Playwright refuses a locator that matches several elements when it checks visibility, so first()
 * is needed where the word may appear more than once.
 */
const programme = (page: Page) => page.getByText('Exhibition').first();
const home = (page: Page) => page.getByText('Filter the talks');
const retry = (page: Page) => page.getByRole('button', { name: /retry/i });
/**
 * Without first(), so a check that this is visible also fails if the page shows two such sentences
 * at once.
 */
const sentence = (page: Page) => page.getByText(/check your connection/i);

/**
 * Makes the browser report that the network went and came back. Tests that only abort requests
 * need it too, because the browser itself was never offline there and would have nothing to
 * report.
 */
const comeBack = async (page: Page) => {
  await page.context().setOffline(true);
  await page.context().setOffline(false);
};

/** Taps while no script comes, then lets them all come. */
async function whileScriptsWait(page: Page, taps: () => Promise<unknown>) {
  // The "!" is sound because a Promise runs its executor at once, so arrive is set before the
  // route or the taps can use it.
  let arrive!: () => void;
  const held = new Promise<void>((resolve) => (arrive = resolve));
  // The handler stays registered afterwards, but its promise is then resolved, so later scripts
  // pass without delay. A second call adds a handler with a new promise, and Playwright asks the
  // newest one first.
  await page.route('**/chunk-*.js*', async (route) => {
    await held;
    await route.continue();
  });
  // The scripts are released only after taps has finished, so taps must not wait for anything that
  // needs one of them, or the test hangs until its time runs out.
  await taps();
  arrive();
  // Gives the released scripts time to load before the caller checks anything. A check that
  // something did not open would otherwise pass simply because its script had not come yet.
  await page.waitForLoadState('networkidle');
}

// Each row holds the request that hangs, the end of the test's title, and the step that gets the
// page going: a click on the retry button, or a network that returns without any click.
for (const [path, again, goOn] of [
  ['/assets/data/appConfig.json', 'can be tried again', (page: Page) => retry(page).click()],
  ['bootstrap/demo/*', 'goes on when the network is back', comeBack],
] as const) {
  test(`a first start whose ${path} hangs says so, and ${again}`, async ({ page, controls }) => {
    await controls.fault({ path, hang: true });
    await page.goto(PROGRAMME);
    await expect(sentence(page)).toBeVisible({ timeout: 15_000 });
    // Healed before goOn, since a new attempt would otherwise run into the same hanging request.
    await controls.mend();
    await goOn(page);
    await expect(programme(page)).toBeVisible();
  });
}

test('a start without its scripts goes on by itself, though the first request on the new network is lost', async ({
  page,
}) => {
  // With the main script aborted, the sentence has to appear without any help from that script.
  await page.route('**/main-*.js', (route) => route.abort());
  await page.goto('/demo');
  await expect(sentence(page)).toBeVisible();
  await page.unroute('**/main-*.js');
  // Only the first request for the page itself is lost after the scripts are available again; the
  // second gets through. The page must therefore try more than once, as nobody clicks here.
  await page.route('**/demo', (route) => route.abort(), { times: 1 });
  await comeBack(page);
  await expect(home(page)).toBeVisible({ timeout: 15_000 });
});

test('an event without its second bundle is tried again, then says so and keeps the address until it comes', async ({
  page,
  controls,
}) => {
  // Installed before the first load so that the page's timers run on the clock that is moved
  // forward below. Until then that clock runs at its normal pace.
  await page.clock.install();
  const path = 'bootstrap/demo/authorized/';
  // One failure must stay invisible: the programme appears with no click and no change of the
  // clock.
  await controls.fault({ path, status: 500, times: 1 });
  await page.goto(PROGRAMME);
  await expect(programme(page)).toBeVisible();

  // Without this the second start could show the event from what the first one stored.
  await page.evaluate(() => indexedDB.deleteDatabase('tarvix'));
  // A database is deleted only once no connection to it is open. Leaving the page closes those it
  // holds, so the deletion can finish before the next start.
  await page.goto('about:blank');
  await controls.fault({ path, status: 500 });
  await page.goto(PROGRAMME);
  await expect(sentence(page)).toBeVisible({ timeout: 15_000 });
  await controls.mend();
  // Lets the page's next attempt fall due without waiting 90 real seconds. No button is pressed,
  // so the page has to ask again by itself.
  await page.clock.fastForward('01:30');
  await expect(programme(page)).toBeVisible();
  await expect(page).toHaveURL(PROGRAMME);
});

test('a tap that is never answered says so, and can be repeated', async ({ page, controls }) => {
  await page.clock.install();
  await page.goto('/members');
  await page.getByLabel('Email Address').fill('ann@example.com');
  await controls.fault({ path: 'apps/members/check-email/', hang: true });
  const confirm = page.getByRole('button', { name: 'Confirm' });
  // The wait begins together with the click so that the request cannot be missed, and the clock
  // moves only once the request is under way, when its time limit can already be running.
  await Promise.all([page.waitForRequest(/check-email/), confirm.click()]);
  await page.clock.fastForward('00:31');
  await expect(sentence(page)).toBeVisible();
  await controls.mend();
  await confirm.click();
  await expect(page.getByLabel('Password')).toBeVisible();
});

// Playwright sets up an ordinary fixture only for a test that names it, so controls is named here
// although the test does not use it.
test('an address that leads nowhere any more opens the event', async ({ page, controls: _ }) => {
  // A module that was deleted, a direct link, and nonsense.
  for (const path of ['999/agenda/list', '14/directlink', 'nonsense']) {
    await page.goto(`/demo/modules/${path}`);
    await expect(home(page)).toBeVisible();
  }
  // The programme, under the address of a map.
  await page.goto('/demo/modules/20/map');
  await expect(programme(page)).toBeVisible();
});

test('an event behind a passcode asks for it first, then says that it does not come', async ({
  page,
  controls,
}) => {
  // Both requests hang from the start, yet the passcode field must appear: fill waits for it, so
  // the question may not depend on either answer.
  await controls.fault({ path: 'bootstrap/workshop/authorized/', hang: true });
  await controls.fault({ path: 'apps/workshop/modules/', hang: true });
  await page.goto('/workshop');
  await page.getByLabel('Passcode').fill('1234');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(sentence(page)).toBeVisible({ timeout: 15_000 });
  await controls.mend();
  await retry(page).click();
  await expect(page.getByText('Today we fold a town')).toBeVisible();
});

test('whoever signs in on the way to a screen gets there, also when requests are lost', async ({
  page,
  controls,
}) => {
  await page.goto('/members/modules/20/agenda/list');
  await page.getByLabel('Email Address').fill('ann@example.com');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByLabel('Password').fill('demo1234');
  // Set only after the password is filled in, so that the earlier steps cannot use up the single
  // loss meant for the requests after the login.
  for (const path of ['bootstrap/members/authorized/', 'apps/members/modules/20/']) {
    await controls.fault({ path, drop: true, times: 1 });
  }
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page.getByText('Report of the board')).toBeVisible();
});

test('a login that the server has ended opens the event signed out', async ({ page, demo }) => {
  await signIn(page, demo);
  // Ends ann's login on the server while the browser still holds it, so the page learns of it only
  // from the answers it gets.
  await page.request.post('/_dev/token/', { data: { user: 'ann', state: 'refused' } });
  await page.goto(PROGRAMME);
  await expect(programme(page)).toBeVisible();
  // Checked after the programme is visible, because a count of zero would also hold on a page that
  // is still empty.
  await expect(page.getByRole('button', { name: 'My Schedule', exact: true })).toHaveCount(0);
});

test('a screen whose scripts are lost loads the page anew, once, and never without a network', async ({
  page,
  context,
}) => {
  // A page left to itself fetches the scripts of all screens ahead, as the test without a network
  // shows. Here the taps must still have something to fetch, or losing the scripts would have no
  // effect.
  await saveData(page);
  await page.goto('/demo');
  await expect(home(page)).toBeVisible();
  let starts = 0;
  // Registered after the first load, so starts counts only the loads that follow.
  page.on('domcontentloaded', () => (starts += 1));
  const open = async () => {
    await page.getByRole('button', { name: 'Expand Menu' }).click();
    await page.getByRole('navigation').getByRole('button', { name: 'Programme' }).click();
  };

  // The first round has no network at all. In the second the network is there, but each request
  // gets a 503. In neither may the page load itself anew.
  for (const isDown of [false, true]) {
    // The sentence of the first round must be gone, or the check after the second tap would pass
    // on the old one.
    await expect(sentence(page)).toBeHidden();
    await context.setOffline(!isDown);
    // Loaded anew, the page would be the server's notice that it is down.
    if (isDown) await page.route(/./, (route) => route.fulfill({ status: 503 }));
    await open();
    await expect(sentence(page)).toBeVisible();
    await expect(home(page)).toBeVisible();
  }
  await page.unroute(/./);
  expect(starts).toBe(0);

  let isAnew = false;
  // Turns true with the first navigation and stays true. The tap's script gets a 404, the page
  // loads itself anew, and from that request on the scripts pass, so the programme opens with
  // starts at 1.
  page.on('request', (request) => (isAnew ||= request.isNavigationRequest()));
  await page.route('**/chunk-*.js*', (route) =>
    isAnew ? route.continue() : route.fulfill({ status: 404 }),
  );
  await open();
  await expect(programme(page)).toBeVisible();
  expect(starts).toBe(1);
});

test('"back" gets out of a first screen that did not open', async ({ page }) => {
  await saveData(page);
  await page.goto('/demo');
  await expect(home(page)).toBeVisible();
  await page.route('**/chunk-*.js*', (route) => route.abort());
  await page.goto(PROGRAMME);
  await expect(sentence(page)).toBeVisible();
  // The scripts are still being aborted, so the home screen must come back without them.
  await page.goBack();
  await expect(home(page)).toBeVisible();
});

test('while scripts are on their way the last of several taps wins, or "back", and the next tap works', async ({
  page,
}) => {
  await saveData(page);
  // At this width the navigation is used directly, without the "Expand Menu" button that other
  // tests press first.
  await page.setViewportSize({ width: 1280, height: 800 });
  const tap = (name: string) =>
    page.getByRole('navigation').getByRole('button', { name, exact: true }).click();
  const heading = (name: string) => page.getByRole('heading', { name, exact: true });
  await page.goto('/demo/modules/24/people');
  await expect(heading('Speakers')).toBeVisible();

  // The scripts for all three taps arrive together, so the two earlier screens must not open over
  // the last one.
  await whileScriptsWait(page, async () => {
    for (const name of ['Programme', 'Feedback', 'Help']) await tap(name);
  });
  await expect(heading('Help')).toBeVisible();
  await expect(page).toHaveURL(/infobooth$/);

  // "Back" has to lead from Help to Speakers. It would end elsewhere if the pending tap on
  // Partners, or the overtaken taps on Programme and Feedback, had left an entry in the history.
  await whileScriptsWait(page, async () => {
    await tap('Partners');
    await page.goBack();
  });
  await expect(heading('Speakers')).toBeVisible();
  await expect(page).toHaveURL(/people$/);
  await tap('Help');
  await expect(heading('Help')).toBeVisible();
});

test('a tap on the screen that "back" is about to open leaves it its address', async ({ page }) => {
  const speaker = page.getByRole('link', { name: 'Freyja' });
  await saveData(page);
  await page.goto('/demo/people/14');
  await page.getByRole('link', { name: 'Breakfast with' }).click();
  await expect(speaker).toBeVisible();
  // From here on the person's scripts have to come again.
  await page.reload();
  await expect(speaker).toBeVisible();
  // "Back" leads to person 14, and while its scripts are held the session is still on screen with
  // a link to the same person. Both ask for one address, and the page must end there with that
  // address shown.
  await whileScriptsWait(page, async () => {
    await page.goBack();
    await speaker.click();
  });
  await expect(page.getByRole('heading', { name: 'Freyja' })).toBeVisible();
  await expect(page).toHaveURL('/demo/people/14');
});

test('a menu that opens while scripts are on their way lets the screen come, and "back" closes it', async ({
  page,
}) => {
  const menu = page.getByRole('dialog', { name: 'Menu' });
  const session = page.getByRole('link', { name: 'Breakfast with' });
  const speaker = page.getByRole('link', { name: 'Freyja' });
  await saveData(page);
  await page.goto('/demo/people/14');
  await expect(session).toBeVisible();
  // Each row holds a link that proves the next screen has come, and the way to it. The first round
  // goes from the person to the session by a tap, the second from the session to the person by
  // "back".
  for (const [next, leave] of [
    [speaker, () => session.click()],
    [session, () => page.goBack()],
  ] as const) {
    await whileScriptsWait(page, async () => {
      await leave();
      await page.getByRole('button', { name: 'Expand Menu' }).click();
    });
    // Being attached is enough while the menu is open; the link has to be visible once the menu is
    // closed.
    await expect(next).toBeAttached();
    await expect(menu).toBeVisible();
    // This "back" may close only the menu. If it also left the screen, next would be gone.
    await page.goBack();
    await expect(menu).toBeHidden();
    await expect(next).toBeVisible();
    // The screen before has to come again, too.
    await page.reload();
    await expect(next).toBeVisible();
  }
});

test('the filter of the programme says when it does not come, and never opens over another screen', async ({
  page,
}) => {
  const filter = page.getByRole('button', { name: 'Filter', exact: true });
  const dialog = page.getByRole('dialog', { name: 'Filter' });
  await saveData(page);
  await page.goto(PROGRAMME);
  await expect(filter).toBeVisible();
  await page.route('**/chunk-*.js*', (route) => route.abort());
  await filter.click();
  await expect(sentence(page)).toBeVisible();
  await page.unroute('**/chunk-*.js*');
  await whileScriptsWait(page, async () => {
    await filter.click();
    await page.getByRole('button', { name: 'Expand Menu' }).click();
    await page.getByRole('navigation').getByRole('button', { name: 'Home' }).click();
    await expect(home(page)).toBeVisible();
  });
  // Means something only because whileScriptsWait has let the filter's script arrive; a late
  // dialog would be seen here.
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // The programme's address still asks for it.
  await page.goBack();
  await expect(dialog).toBeVisible();
});

test('without a network each screen opens, also one that was never opened before', async ({
  page,
  context,
}) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  const fetched = new Set<string>();
  // The leading slash is cut off so that a path such as "/a.js" compares equal to the "a.js" form
  // of the list in scripts.json.
  page.on('requestfinished', (request) => fetched.add(new URL(request.url()).pathname.slice(1)));
  await page.goto('/demo');
  const scripts = (await (await page.request.get('/scripts.json')).json()) as string[];
  // The network may be cut only when each listed script has been fetched. Comparing the remaining
  // names with an empty list makes a failure show which ones are missing.
  await expect
    .poll(() => scripts.filter((file) => !fetched.has(file)), { timeout: 30_000 })
    .toEqual([]);
  await context.setOffline(true);

  const menu = page.getByRole('navigation', { name: 'Menu' });
  for (const name of ['Speakers', 'Help', 'Programme']) {
    await menu.getByRole('button', { name }).click();
    await expect(page.getByRole('heading', { name, exact: true })).toBeVisible();
  }
  await page.getByRole('link', { name: 'The fifteen-year street' }).click();
  await page.getByRole('button', { name: 'Main hall' }).click();
  await expect(page.locator('tx-image-map')).toBeVisible();
  await page.getByRole('button', { name: 'Show Profile' }).click();
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page.getByLabel('Email Address')).toBeVisible();
});

test('a screen that was tapped in vain is fetched with the others when the network is back', async ({
  page,
  context,
}) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  const scripts = (await (await page.request.get('/scripts.json')).json()) as string[];
  // Cuts the network at the very moment the page asks for its list of scripts: the page has
  // started, but cannot fetch the other screens ahead.
  const loseNetwork = async (route: Route) => {
    await context.setOffline(true);
    await route.abort();
  };
  await page.route('**/scripts.json', loseNetwork, { times: 1 });
  const lost = page.waitForEvent('requestfailed', (request) => request.url().endsWith('s.json'));
  await page.goto('/demo');
  await lost;
  await page.getByRole('navigation').getByRole('button', { name: 'Speakers' }).click();
  await expect(sentence(page)).toBeVisible();
  // Starts empty after the failed tap, so each listed script must be fetched after the network
  // returns, the one for Speakers included.
  const fetched = new Set<string>();
  page.on('requestfinished', (request) => fetched.add(new URL(request.url()).pathname.slice(1)));
  await context.setOffline(false);
  await expect
    .poll(() => scripts.filter((file) => !fetched.has(file)), { timeout: 30_000 })
    .toEqual([]);
});

test('a link that failed without a network leads on when it is tapped again', async ({
  page,
  context,
}) => {
  await saveData(page);
  await page.goto('/demo/modules/13/html');
  const session = page.getByRole('link', { name: 'The fifteen-year street' });
  await expect(session).toBeVisible();
  await context.setOffline(true);
  await session.click();
  await expect(sentence(page)).toBeVisible();
  await context.setOffline(false);
  // The same link is tapped again without a reload, so the failed attempt must not leave it dead.
  await session.click();
  await expect(page).toHaveURL('/demo/session/11');
  await expect(page.getByRole('heading', { name: 'The fifteen-year street' })).toBeVisible();
});

test('a plan whose script hangs says so, and shows when it comes', async ({ page }) => {
  await saveData(page);
  await page.clock.install();
  await page.goto('/demo/modules/22');
  await expect(page.getByRole('button', { name: 'Ground floor' })).toBeVisible();
  await whileScriptsWait(page, async () => {
    const script = page.waitForRequest('**/chunk-*.js*');
    await page.getByRole('button', { name: 'Ground floor' }).click();
    // The clock may move only after the script has been asked for; otherwise the jump of 11
    // seconds would come before the wait it is meant to end.
    await script;
    await page.clock.fastForward('00:11');
    await expect(sentence(page)).toBeVisible();
  });
  await expect(page.getByRole('region', { name: 'Ground floor' })).toBeVisible();
  await expect(sentence(page)).toBeHidden();
});

test('a plan whose script was lost shows when the network is back', async ({ page }) => {
  await saveData(page);
  await page.goto('/demo/modules/22');
  const plan = page.getByRole('button', { name: 'Ground floor' });
  await expect(plan).toBeVisible();
  await page.route('**/chunk-*.js*', (route) => route.abort());
  await plan.click();
  await expect(sentence(page)).toBeVisible();
  // The scripts must be available before comeBack, or the attempt it sets off would be aborted as
  // well.
  await page.unroute('**/chunk-*.js*');
  await comeBack(page);
  await expect(page.getByRole('region', { name: 'Ground floor' })).toBeVisible();
});

test('signing out of a private event without a network leads to its login once there is one', async ({
  page,
  context,
  demo,
}) => {
  await saveData(page);
  await signIn(page, demo, 'ann', 'members');
  await page.goto('/members');
  const profile = page.getByRole('button', { name: 'Show Profile' });
  await expect(profile).toBeVisible();
  // Lets the running requests finish, so that going offline affects only the logout and what
  // follows it.
  await page.waitForLoadState('networkidle');
  await context.setOffline(true);
  await profile.click();
  await page.getByRole('button', { name: 'Logout' }).click();
  await expect(retry(page)).toBeVisible();
  await context.setOffline(false);
  // The retry button is on screen but is not pressed: the login must come from the return of the
  // network alone.
  await expect(page.getByRole('heading', { name: 'Log In' })).toBeVisible();
});

test('the page opens in a browser that stores nothing, and with nonsense in its storage', async ({
  page,
  browser,
  baseURL,
}) => {
  await page.goto(PROGRAMME);
  await expect(programme(page)).toBeVisible();
  // The first text is not valid JSON; the others parse, but to a number, an empty object, a list
  // holding null and an object with an odd key. The visit before the loop is needed so that there
  // are stored keys to overwrite.
  for (const nonsense of ['{"', '7', '{}', '[null]', '{"$$_":{"a":1}}']) {
    await page.evaluate((text) => {
      for (const key of Object.keys(localStorage)) localStorage.setItem(key, text);
    }, nonsense);
    await page.reload();
    await expect(programme(page), nonsense).toBeVisible();
  }

  const context = await browser.newContext({ baseURL });
  // Runs before the page's own scripts. The getters throw as soon as a store is merely named, so
  // even testing whether it exists has to be guarded.
  await context.addInitScript(() => {
    for (const name of ['localStorage', 'sessionStorage', 'indexedDB']) {
      const get = () => {
        throw new DOMException('Denied', 'SecurityError');
      };
      Object.defineProperty(window, name, { get });
    }
  });
  const refused = await context.newPage();
  await refused.goto(PROGRAMME);
  await expect(programme(refused)).toBeVisible();
  await context.close();
});

test('what got lost of an event behind its first screen comes when the network is back', async ({
  page,
  demo,
  controls,
}) => {
  await signIn(page, demo);
  await page.clock.install();
  const path = 'apps/demo/meetings/locations/';
  await controls.fault({ path, drop: true });
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes(path));
  await page.goto('/demo/people/9');
  await lost;
  const meet = page.getByRole('button', { name: 'Meet', exact: true });
  await expect(meet).toHaveCount(0);
  let asked = 0;
  page.on('request', (request) => (asked += Number(request.url().includes(path))));
  // Minutes runs from 0 to 7.5 in steps of 1.5, which gives six jumps and nine minutes in all.
  // Asking once per jump would make 6 requests, while the checks below accept only 2 to 4.
  for (let minutes = 0; minutes < 9; minutes += 1.5) {
    await page.clock.fastForward('01:30');
    // Real time, in which a request set off by the jump can fail and the page can plan its next
    // attempt before the clock moves again.
    await page.waitForTimeout(300);
  }
  expect(asked, 'what fails for good is asked for ever more seldom').toBeLessThan(5);
  expect(asked).toBeGreaterThan(1);
  await controls.mend();
  await comeBack(page);
  await expect(meet).toBeVisible();
});

test('what got lost of an event is asked for no more by whoever is in another one', async ({
  page,
  controls,
}) => {
  await page.clock.install();
  await controls.fault({ path: 'apps/portal/documents/', status: 503 });
  await controls.fault({ path: 'bootstrap/members/*', hang: true });
  const lost = page.waitForResponse(/portal\/documents/);
  await page.goto('/portal');
  await lost;
  const entry = page.getByRole('button', { name: /Members’ Assembly/ });
  const enter = async () => {
    await entry.click();
    await page.getByRole('button', { name: 'Enter App' }).click();
  };
  // Returns the API requests below a path that the page makes while 101 seconds pass on its clock.
  // The jump is split because a repeat planned when a hanging request runs out of time can only
  // fall due in a later jump.
  const asked = async (path: string) => {
    const before = (await controls.requests()).length;
    // One that hangs is late first.
    for (const time of ['00:11', '01:30']) await page.clock.fastForward(time);
    await page.waitForTimeout(300);
    const since = (await controls.requests()).slice(before);
    return since.filter((request) => request.path.startsWith(`/api/${path}/`));
  };

  // Going back makes sense only once the other event's request is hanging, so its start is awaited
  // together with the entry.
  await Promise.all([page.waitForRequest(/bootstrap\/members/), enter()]);
  await page.goBack();
  await expect(entry).toBeVisible();
  expect(await asked('bootstrap/members')).toEqual([]);

  // Both faults are lifted, and the visitor moves on to the other event. Nothing may still ask for
  // the documents that the portal failed to get.
  await controls.mend();
  await enter();
  await expect(page).toHaveURL(/members\/login/);
  expect(await asked('apps/portal')).toEqual([]);
});

test('what changed while a phone was without a network shows by itself', async ({
  page,
  context,
  controls,
}) => {
  const joined = new Promise<WebSocketRoute>((resolve) => {
    void page.routeWebSocket(/./, (connection) => {
      const server = connection.connectToServer();
      // Once a message handler is set, Playwright no longer passes the server's messages on by
      // itself, so each must be sent to the page by hand. Later matches do no harm, since a
      // promise resolves only once.
      server.onMessage((message) => {
        connection.send(message);
        if (String(message).includes('"channelSerial"')) resolve(connection);
      });
    });
  });
  await page.goto(PROGRAMME);
  await expect(programme(page)).toBeVisible();
  const connection = await joined;
  await context.setOffline(true);
  // Closed explicitly so that the update published next cannot reach the page over the old
  // connection.
  await connection.close();
  const session = await (await page.request.get('/api/apps/demo/sessions/111/')).json();
  // Sent while the page has no connection, so the new title can show only if the page catches up
  // after it has reconnected.
  await controls.publish('demo', 'session.update', { ...session, title: 'Told to nobody' });
  await context.setOffline(false);
  await expect(page.getByText('Told to nobody')).toBeVisible({ timeout: 20_000 });
});

test('a phone that was locked has a living connection again at once', async ({ page }) => {
  let joined = 0;
  await page.routeWebSocket(/./, (connection) => {
    connection.connectToServer().onMessage((message) => {
      connection.send(message);
      if (String(message).includes('"channelSerial"')) joined++;
    });
  });
  await page.goto(PROGRAMME);
  await expect.poll(() => joined).toBe(1);
  await page.evaluate(() => {
    document.dispatchEvent(new Event('pause'));
    // The original function is kept first; a replacement that called Date.now would call itself
    // without end. Only the time read from Date.now jumps by a minute, and the socket is still
    // open, so the page must decide from the clock to connect anew.
    const { now } = Date;
    Date.now = () => now() + 60_000;
    document.dispatchEvent(new Event('resume'));
  });
  await expect.poll(() => joined).toBe(2);
});

test('what changed in the moment before the page could hear of it shows', async ({
  page,
  controls,
}) => {
  let connect!: () => void;
  const changed = new Promise<void>((resolve) => (connect = resolve));
  await page.routeWebSocket(/./, async (connection) => {
    // Holds the page's socket away from the server until connect() is called, after the change has
    // been published.
    await changed;
    connection.connectToServer();
  });
  await page.goto('/demo/people/14');
  await expect(page.getByRole('heading', { name: 'Freyja' })).toBeVisible();
  // The person must be fully loaded with the old name before the change. The new name can then
  // come only from the page asking again once it is connected.
  await page.waitForLoadState('networkidle');
  await controls.publish('demo', 'people.update', { id: 14, last_name: 'Told-to-nobody' });
  connect();
  await expect(page.getByRole('heading', { name: 'Told-to-nobody' })).toBeVisible();
});

test('a phone that was locked for minutes asks once for what it shows', async ({
  page,
  demo,
  controls,
}) => {
  let joined = 0;
  await page.routeWebSocket(/./, (connection) => {
    connection.connectToServer().onMessage((message) => {
      connection.send(message);
      if (String(message).includes('"channelSerial"')) joined++;
    });
  });
  await signIn(page, demo);
  await page.goto('/demo/chat/40');
  await expect.poll(() => joined).toBe(1);
  await page.waitForLoadState('networkidle');
  // Marks the end of what the first load asked for; only requests after this count.
  const before = (await controls.requests()).length;
  await page.evaluate(() => {
    document.dispatchEvent(new Event('pause'));
    const { now } = Date;
    Date.now = () => now() + 300_000;
    document.dispatchEvent(new Event('resume'));
  });
  await expect.poll(() => joined).toBe(2);
  // Sorted because the order in which the requests arrive does not matter. Duplicates are kept, so
  // a path asked for twice makes the comparison fail.
  const asked = async () =>
    (await controls.requests())
      .slice(before)
      .map(({ path }) => path)
      .sort();
  // The chat, and what the frame counts and lists.
  const shown = [
    'alerts',
    'chats',
    'chats/40/messages',
    'meetings',
    'meetings/revisions',
    'modules',
  ];
  const expected = shown.map((path) => `/api/apps/demo/${path}/`);
  await expect.poll(asked).toEqual(expected);
  // And for nothing after that.
  await page.waitForTimeout(1000);
  // The poll above stops at the first match, so a repeated request that comes a little later is
  // caught only here.
  expect(await asked()).toEqual(expected);
});

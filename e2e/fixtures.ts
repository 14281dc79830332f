import { test as base, type Page } from '@playwright/test';
import { startDemo, type Demo } from '../demo/server';

export { expect } from '@playwright/test';

export interface Controls {
  /** Makes the next answers fail, wait or stay away; see the demo's controls. */
  fault(fault: Record<string, unknown>): Promise<void>;
  /** Ends all faults. */
  mend(): Promise<void>;
  /** Changes a record as an organiser would, and tells every page. */
  publish(app: string, name: string, data: object): Promise<void>;
  /** Tells every page of a change that no request answers with: who shows it has heard of it. */
  tell(app: string, name: string, data: object): Promise<void>;
  requests(): Promise<{ method: string; path: string; body?: string }[]>;
  /** The link in the mail that was sent last, below this demo's address. */
  mailedLink(): Promise<string>;
}

/** The alerts that the demo starts with are read: their popup would lie over each screen. */
export const alertsRead = (origin: string) => ({
  cookies: [],
  origins: [{ origin, localStorage: [{ name: 'alert:read', value: '[1,2,3,4,5,6,7,8]' }] }],
});

/** A test gets a demo of its worker, with the data as seeded, and fails on an error in the console. */
export const test = base.extend<{ controls: Controls; faultless: void }, { demo: Demo }>({
  demo: [
    async ({}, use) => {
      const demo = await startDemo({ port: 0, quiet: true });
      await use(demo);
      await demo.close();
    },
    { scope: 'worker' },
  ],
  baseURL: async ({ demo }, use) => use(demo.url),
  storageState: async ({ demo }, use) => use(alertsRead(demo.url)),
  // For every test: what an earlier one has done to the demo must not stay.
  controls: [
    async ({ demo }, use) => {
      const ask = async (method: string, path: string, body?: object) => {
        const answer = await fetch(`${demo.url}/_dev/${path}/`, {
          method,
          headers: body && { 'content-type': 'application/json' },
          body: body && JSON.stringify(body),
        });
        if (!answer.ok) throw new Error(`${method} /_dev/${path}/: ${answer.status}`);
        return answer;
      };
      await ask('POST', 'reset', {});
      await ask('DELETE', 'fault');
      await ask('DELETE', 'log');
      await use({
        fault: async (fault) => void (await ask('POST', 'fault', fault)),
        mend: async () => void (await ask('DELETE', 'fault')),
        publish: async (app, name, data) =>
          void (await ask('POST', `realtime/${app}`, { name, data })),
        tell: async (app, name, data) =>
          void (await ask('POST', `realtime/${app}`, { name, data, store: false })),
        requests: async () => (await ask('GET', 'log')).json(),
        mailedLink: async () => {
          const mails = (await (await ask('GET', 'mails')).json()) as { link: string }[];
          const { pathname, search } = new URL(mails.at(-1)!.link);
          return pathname + search;
        },
      });
    },
    { auto: true },
  ],
  faultless: [
    async ({ page }, use) => {
      const faults: string[] = [];
      page.on('pageerror', (error) => faults.push(error.message));
      await use();
      // What still goes through a test's routes would end the whole run.
      await page.unrouteAll({ behavior: 'ignoreErrors' });
      if (faults.length > 0) throw new Error(`The page threw: ${faults.join('\n')}`);
    },
    { auto: true },
  ],
});

/** Signs in as one of the demo's accounts without the screens. */
export async function signIn(page: Page, demo: Demo, user = 'ann', app = 'demo'): Promise<void> {
  await keep(page, 'tx-token', await loginOf(demo, user, app));
}

/** Puts a text into the page's storage before it starts. Frames with other sites may have none. */
export function keep(page: Page, key: string, text: string) {
  return page.addInitScript(
    ([name, value]) => void (window === top && localStorage.setItem(name, value)),
    [key, text] as const,
  );
}

/** What the page keeps of a login, as "tx-token". */
export async function loginOf(demo: Demo, user: string, app: string): Promise<string> {
  const answer = await fetch(`${demo.url}/api/apps/${app}/login/`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ email: `${user}@example.com`, password: 'demo1234' }),
  });
  return answer.text();
}

/** Where people save data, a screen's scripts come with its first tap. */
export const saveData = (page: Page) =>
  page.addInitScript(() =>
    Object.defineProperty(navigator, 'connection', { value: { saveData: true } }),
  );

/** The kinds of records that the device keeps, by event. Runs in the page. */
export async function readCopies(): Promise<Record<string, string[]>> {
  const done = <T>(request: IDBRequest<T>) =>
    new Promise<T>((resolve, reject) => {
      request.onsuccess = () => resolve(request.result);
      request.onerror = () => reject(request.error);
    });
  const database = await done(indexedDB.open('tarvix'));
  const store = database.transaction('tarvix').objectStore('tarvix');
  const [keys, lists] = await Promise.all([done(store.getAllKeys()), done(store.getAll())]);
  database.close();
  const copies: Record<string, string[]> = {};
  for (const [index, key] of (keys as [string, string][]).entries()) {
    const kinds = (copies[key[0]] ??= []);
    if ((lists[index] as unknown[]).length > 0) kinds.push(key[1]);
  }
  return copies;
}

import { done, readCopy } from '@app/data/cache/device-copy';
import {
  API_URL,
  AUTH_EXPIRY_SECONDS_WINDOW,
  AUTH_TOKEN,
  authorization,
  AUTHORIZED_BUNDLE,
  CACHE_NAME,
  deviceCopy,
  FIRST_LANGUAGE,
  GENERAL_BUNDLE,
  isLogin,
  languageKey,
  LAST_SETTINGS,
  NO_APP_PATH,
  SETTINGS_FILE,
  SIGN_ON_TOKEN,
} from '@app/data/environment/constants';
import type { LoginRecord } from '@app/data/identity/login-record';
import { apiPath } from '@app/data/requests/addresses';
import { deviceStorage } from '@app/data/storage/device-storage';
import { moduleAt } from '../modules/module-types';

/** How long after the page's start an early answer is good: later it is out of date. */
const LONGEST_USE = 30_000;

interface Settings {
  API_URL?: string;
}

function login(): LoginRecord | undefined {
  const record = deviceStorage.get<LoginRecord>(AUTH_TOKEN);
  return isLogin(record) ? record : undefined;
}

/**
 * Asks for the settings and the event's first records while the scripts still load, with what the request
 * service would send, and for what the device holds of the event. Whoever needs such an answer takes it once
 * (`takeEarly`); one that failed, or was meant for another user or language, is asked for again.
 */
export function askEarly(): void {
  const asked = new Map<string, { answer: Promise<unknown>; reader: string }>();
  const { APP } = globalThis;
  const first = location.pathname.split('/')[1]!;
  const app = !APP || first === APP ? decoded(first) : APP;
  const language = () => deviceStorage.getText(languageKey(app)) || FIRST_LANGUAGE;
  // An event's own "en" is the same to a first visit.
  const reader = () => `${login()?.user?.id} ${language().replace(FIRST_LANGUAGE, 'en')}`;
  const keep = (key: string, answer: Promise<unknown>) => {
    answer.catch(() => undefined);
    asked.set(key, { answer, reader: reader() });
  };
  globalThis.EARLY = {
    take(key) {
      const known = asked.get(key);
      asked.delete(key);
      const isMeant = known?.reader === reader() && performance.now() < LONGEST_USE;
      return isMeant ? known.answer : undefined;
    },
  };

  const isPhoneBuild = !location.protocol.startsWith('http') || 'cordova' in globalThis;
  if (isPhoneBuild) return;
  const settings = read(SETTINGS_FILE) as Promise<Settings>;
  keep(SETTINGS_FILE, settings);
  const user = login();
  const isEnding = !!user && user.exp - AUTH_EXPIRY_SECONDS_WINDOW <= Date.now() / 1000;
  const signsOn = new URLSearchParams(location.search).has(SIGN_ON_TOKEN);
  if (!app || app === NO_APP_PATH || isEnding || signsOn) return;

  const copy = readDevice(app);
  keep(deviceCopy(app), copy);
  const askForRecords = async () => {
    // Those of the last start name the same server. Should it have moved, the app asks the new one itself.
    const last = deviceStorage.get<Settings>(LAST_SETTINGS);
    const { API_URL: api = API_URL } = last ?? (await settings);
    const headers: Record<string, string> = { 'Accept-Language': language() };
    if (user) headers['Authorization'] = authorization(user.token);
    const ask = (path: string, values = {}) => {
      const url = api + apiPath(path, { app, ...values });
      keep(url, read(url, { headers, credentials: 'include' }));
    };
    ask(GENERAL_BUNDLE);
    // Where the device has older records to show, the app asks for the newer ones behind them.
    if (await copy.catch(() => undefined)) return;
    const module = moduleAt(location.pathname);
    // Without its settings a module's screen stays empty.
    if (module) ask('apps/:app/modules/:id/:type/', module);
    ask(AUTHORIZED_BUNDLE);
  };
  askForRecords().catch(() => undefined);
}

/** Nothing for what no browser writes into an address. */
function decoded(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    return '';
  }
}

async function read(url: string, options?: RequestInit): Promise<unknown> {
  // An answer that hangs must hold up nobody who asks again: the browser's cache would let them wait for it.
  const answer = await fetch(url, { ...options, cache: 'no-store' });
  if (!answer.ok) throw new Error(`${url} ${answer.status}`);
  return answer.json();
}

/** A database that is not there yet is left to the app to make. */
async function readDevice(app: string): Promise<unknown> {
  const opening = indexedDB.open(CACHE_NAME);
  opening.onupgradeneeded = () => opening.transaction?.abort();
  const database = await done(opening);
  const copy = readCopy(database.transaction(CACHE_NAME).objectStore(CACHE_NAME), app);
  database.close();
  return copy;
}

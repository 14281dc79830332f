import type { Page } from '@playwright/test';
import { existsSync, readFileSync } from 'node:fs';
import { extname } from 'node:path';
import type { Platform } from '../native/make';

/*
 * Plays a phone around the page of a phone build: Chromium runs the project's own page, shell and plugin scripts, and
 * this answers them as the native side of the installed plugins does.
 */

/**
 * Where the project's files are found. Android has "https:" there, from where no picture of the demo would load, and an
 * iPhone "app:", which Chromium does not open.
 */
export const ORIGIN = 'http://localhost';
const FILES = 'file:///data/files/';
const NOT_FOUND = 1;
const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
};

/** What a plugin's script asks of the phone. Without an answer the script goes on waiting. */
type Plugin = { ask(values: unknown[], callback: string): unknown }['ask'];

/** A refusal, with the plugin's own number or word. */
class Refusal {
  constructor(readonly reason: unknown) {}
}

export class Phone {
  /** By name. */
  readonly files = new Map<string, Buffer>();
  /** Addresses opened in the phone's browser. */
  readonly opened: string[] = [];
  /** Another build's than the project's own. */
  identifier?: string;
  /** The link with which the app is opened. */
  link?: string;
  /** The last page that an identity provider shows. Without one its window is closed before. */
  signsOnWith?: string;
  /** Whether it ever hands out what a file holds. */
  readsFiles = true;
  /** How long the phone takes to report ready, in milliseconds. */
  readyAfter = 0;
  private readonly www: string;
  private readonly isIos: boolean;
  private listensToBack = false;
  private linkListener?: string;
  /** A link that came before the page listens: Android's plugin keeps it. */
  private keptLink?: string;
  private messages = '';
  /** The window that the page has opened above itself. */
  private window = '';

  constructor(
    readonly page: Page,
    private readonly project: string,
    platform: Platform,
  ) {
    this.isIos = platform === 'ios';
    this.www = `${project}/platforms/${this.isIos ? 'ios/www' : 'android/app/src/main/assets/www'}`;
  }

  /** By service and action. */
  private readonly plugins: Record<string, Plugin> = {
    'AppInfo.getAppInfo': () =>
      this.whenReady({ identifier: this.identifier ?? this.ownIdentifier() }),
    'Badge.check': () => true,
    'Badge.load': () => ({}),
    'Camera.takePicture': () => `${FILES}photo.png`,
    'CoreAndroid.messageChannel': (_, callback) => void (this.messages = callback),
    'CoreAndroid.overrideBackbutton': ([isOn]: [boolean]) => void (this.listensToBack = isOn),
    'Device.getDeviceInfo': () =>
      this.whenReady({ platform: this.isIos ? 'iOS' : 'Android', uuid: 'phone' }),
    'File.getFile': ([, name, { create }]: [string, string, { create: boolean }]) => {
      if (!this.files.has(name) && create) this.files.set(name, Buffer.alloc(0));
      return this.entry(name);
    },
    'File.getFileMetadata': ([address]: [string]) => {
      const name = nameOf(address);
      const size = this.files.get(name)?.length;
      return size === undefined
        ? new Refusal(NOT_FOUND)
        : { name, localURL: address, type: '', size };
    },
    'File.readAsArrayBuffer': ([address, start, end]: [string, number, number]) =>
      this.readsFiles ? this.files.get(nameOf(address))!.subarray(start, end) : undefined,
    'File.requestAllFileSystems': () => [ROOT],
    'File.requestAllPaths': () => ({ dataDirectory: FILES }),
    'File.requestFileSystem': () => ({ name: 'persistent', root: ROOT }),
    'File.resolveLocalFileSystemURI': ([address]: [string]) => this.entry(nameOf(address)),
    'File.truncate': ([address, size]: [string, number]) => {
      const name = nameOf(address);
      this.files.set(name, this.files.get(name)!.subarray(0, size));
      return size;
    },
    'File.write': ([address, data, position]: [string, string | { data: string }, number]) => {
      const name = nameOf(address);
      const bytes = Buffer.from(typeof data === 'string' ? data : data.data, 'base64');
      const before = this.files.get(name)!.subarray(0, position);
      this.files.set(name, Buffer.concat([before, bytes]));
      return bytes.length;
    },
    'InAppBrowser.close': () => void this.reply(this.window, { type: 'exit' }, true),
    'InAppBrowser.open': ([address, target]: [string, string], callback) => {
      this.opened.push(address);
      this.window = callback;
      const event = this.signsOnWith && { type: 'loadstop', url: this.signsOnWith };
      if (target === '_blank') void this.reply(callback, event ?? { type: 'exit' }, true);
    },
    'IonicDeeplinkPlugin.onDeepLink': (_, callback) => {
      this.linkListener = callback;
      const link = this.keptLink ?? this.link;
      this.keptLink = undefined;
      return this.isIos || !link ? undefined : linkData(link);
    },
    'OneSignalPush.getPushSubscriptionId': () => 'push',
    'OneSignalPush.requestPermission': () => true,
  };

  /** Starts the app. */
  async start(): Promise<void> {
    const { page } = this;
    await page.route(`${ORIGIN}/**`, (route) => {
      const path = new URL(route.request().url()).pathname;
      const file = this.www + path;
      const contentType = TYPES[extname(path)] ?? 'application/octet-stream';
      return existsSync(file)
        ? route.fulfill({ body: readFileSync(file), contentType })
        : route.fulfill({ status: 404 });
    });
    await page.exposeFunction('askPhone', (...call: [string, string, string, unknown[]]) =>
      this.answer(...call),
    );
    await page.addInitScript(connect, this.isIos);
    await page.goto(`${ORIGIN}/index.html`);
    if (this.isIos && this.link) await this.handOver(this.link);
  }

  /** Ends the app and starts it again. */
  async restart(): Promise<void> {
    this.listensToBack = false;
    this.linkListener = undefined;
    await this.page.goto('about:blank');
    await this.page.goto(`${ORIGIN}/index.html`);
  }

  /** Opens a screen by the address that it has on the web. */
  async go(path: string): Promise<void> {
    await this.page.evaluate((hash) => (location.hash = hash), `!${path}`);
  }

  /** A link in another app leads here. */
  async follow(link: string): Promise<void> {
    if (this.isIos) await this.handOver(link);
    else if (this.linkListener) await this.reply(this.linkListener, linkData(link), true);
    else this.keptLink = link;
  }

  /** "Back", as Android asks from version 16 on: false when it leaves the app. */
  async back(): Promise<boolean> {
    if (!this.listensToBack) return false;
    await this.reply(this.messages, { action: 'backbutton' }, true);
    return true;
  }

  private async whenReady<T>(answer: T): Promise<T> {
    await new Promise((resolve) => setTimeout(resolve, this.readyAfter));
    return answer;
  }

  private ownIdentifier(): string {
    return / id="([^"]+)"/.exec(readFileSync(`${this.project}/config.xml`, 'utf8'))![1]!;
  }

  private entry(name: string): unknown {
    return this.files.has(name) ? entry(name, true) : new Refusal(NOT_FOUND);
  }

  private async answer(service: string, action: string, callback: string, values: unknown[]) {
    const answer = await this.plugins[`${service}.${action}`]?.(values, callback);
    if (answer !== undefined) await this.reply(callback, answer, action === 'onDeepLink');
  }

  private async reply(callback: string, answer: unknown, isLasting = false): Promise<void> {
    const reply = {
      callback,
      isGood: !(answer instanceof Refusal),
      isLasting,
      bytes: Buffer.isBuffer(answer) ? answer.toString('base64') : undefined,
      value: answer instanceof Refusal ? answer.reason : answer,
    };
    if (reply.bytes !== undefined) reply.value = undefined;
    // The page may have gone with the test.
    await this.page.evaluate(receive, reply).catch(() => undefined);
  }

  /** An iPhone's shell runs this in the page, once that has loaded. */
  private async handOver(link: string): Promise<void> {
    await this.page.evaluate((url) => {
      const { handleOpenURL } = window as { handleOpenURL?: (url: string) => void };
      document.addEventListener('deviceready', () => handleOpenURL?.(url));
    }, link);
  }
}

const nameOf = (address: string) => decodeURIComponent(address.split('/').at(-1)!);

const entry = (name: string, isFile: boolean) => ({
  isFile,
  isDirectory: !isFile,
  name,
  fullPath: `/${name}`,
  filesystemName: 'persistent',
  nativeURL: FILES + name,
});
const ROOT = entry('', false);

/** A link as the links' plugin hands it over. */
function linkData(url: string): object {
  const [, scheme, host, path, queryString] = /^(.+?):\/\/([^/?]*)([^?]*)\??(.*)$/.exec(url)!;
  return { url, scheme, host, path, queryString, fragment: null };
}

/** Puts the phone's side of the bridge into the page, before any of its scripts. */
function connect(isIos: boolean): void {
  if (window !== top) return;
  type Ask = (service: string, action: string, callback: string, values: unknown[]) => void;
  const { askPhone } = window as unknown as { askPhone: Ask };
  if (isIos) {
    const postMessage = ([callback, service, action, values]: [
      string,
      string,
      string,
      unknown[],
    ]) => askPhone(service, action, callback, values);
    Object.assign(window, { webkit: { messageHandlers: { cordova: { postMessage } } } });
    return;
  }
  // The shell asks for the bridge's secret in this way.
  window.prompt = () => '1';
  const exec = (_: number, service: string, action: string, callback: string, values: string) => {
    askPhone(service, action, callback, JSON.parse(values));
    return '';
  };
  Object.assign(window, { _cordovaNative: { exec, retrieveJsMessages: () => '' } });
}

/** Hands an answer to the plugin's script. Runs in the page. */
function receive(reply: {
  callback: string;
  isGood: boolean;
  isLasting: boolean;
  bytes?: string;
  value: unknown;
}): void {
  const { callback, isGood, isLasting, bytes, value } = reply;
  const content =
    bytes === undefined ? value : Uint8Array.from(atob(bytes), (one) => one.charCodeAt(0)).buffer;
  const { cordova } = window as unknown as {
    cordova: { callbackFromNative(...answer: unknown[]): void };
  };
  cordova.callbackFromNative(callback, isGood, isGood ? 1 : 9, [content], isLasting);
}

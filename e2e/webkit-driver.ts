import { expect } from '@playwright/test';
import { spawn, spawnSync, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, writeFile } from 'node:fs/promises';
import { createServer, type AddressInfo } from 'node:net';
import { dirname } from 'node:path';
import { setTimeout } from 'node:timers/promises';

/** The WebDriver protocol marks an element by this key. */
const ELEMENT = 'element-6066-11e4-a52e-4f735466cecf';

const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.0 Mobile/15E148 Safari/604.1';

/** WebKit, the engine of every iPhone, on a screen that nobody sees: Debian's packages webkit2gtk-driver and xvfb. */
export class WebKit {
  static readonly isInstalled = ['WebKitWebDriver', 'Xvfb'].every(
    (program) => !spawnSync(program, ['-help']).error,
  );

  private constructor(
    private readonly address: string,
    private readonly programs: ChildProcess[],
  ) {}

  static async start(): Promise<WebKit> {
    // Without "-noreset" it starts anew when a browser closes, and turns away the next one meanwhile.
    const screen = spawn('Xvfb', ['-noreset', '-displayfd', '1', '-screen', '0', '1280x1024x24'], {
      stdio: ['ignore', 'pipe', 'ignore'],
    });
    const [display] = (await once(screen.stdout, 'data')) as [Buffer];
    const port = await freePort();
    const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
      env: { ...process.env, DISPLAY: `:${display.toString().trim()}` },
      stdio: 'ignore',
    });
    const address = `http://127.0.0.1:${port}`;
    await expect(() => ask('GET', `${address}/status`)).toPass();
    return new WebKit(address, [driver, screen]);
  }

  /** A browser of its own, as nobody has used it yet. One can be open at a time. */
  async open(size = { width: 390, height: 844 }): Promise<WebKitPage> {
    // In full screen no bar of tools keeps the window from being as narrow as a phone.
    const args = ['--automation', '--full-screen', `--user-agent=${IPHONE}`];
    const { sessionId } = await ask<{ sessionId: string }>('POST', `${this.address}/session`, {
      capabilities: { alwaysMatch: { 'webkitgtk:browserOptions': { args } } },
    });
    const session = `${this.address}/session/${sessionId}`;
    await ask('POST', `${session}/window/rect`, size);
    return new WebKitPage(session);
  }

  stop(): void {
    for (const program of this.programs) program.kill();
  }
}

export class WebKitPage {
  constructor(private readonly session: string) {}

  go(url: string): Promise<void> {
    return ask('POST', `${this.session}/url`, { url });
  }

  back(): Promise<void> {
    return ask('POST', `${this.session}/back`, {});
  }

  /** Runs a function in the page; it knows nothing but its arguments. */
  run<Args extends unknown[], Result>(
    script: (...args: Args) => Result,
    ...args: Args
  ): Promise<Result> {
    const call = `return (${script}).apply(null, arguments)`;
    return ask('POST', `${this.session}/execute/sync`, { script: call, args });
  }

  /** Taps a button, link or field as soon as it is there and nothing lies on it. */
  async tap(name: string): Promise<void> {
    await expect(async () => {
      await ask('POST', `${await this.find(name)}/click`, {});
    }).toPass({ timeout: 10_000 });
  }

  async type(name: string, text: string): Promise<void> {
    await this.tap(name);
    await ask('POST', `${await this.find(name)}/value`, { text });
  }

  /** Waits until nothing has been loaded for half a second. */
  async rest(): Promise<void> {
    const loaded = () => this.run(() => performance.getEntriesByType('resource').length);
    for (let before = -1, now = await loaded(); now !== before; now = await loaded()) {
      before = now;
      await setTimeout(500);
    }
  }

  async screenshot(path: string): Promise<void> {
    await mkdir(dirname(path), { recursive: true });
    await writeFile(path, await ask<string>('GET', `${this.session}/screenshot`), 'base64');
  }

  close(): Promise<void> {
    return ask('DELETE', this.session);
  }

  private async find(name: string): Promise<string> {
    const element = await this.run((wanted) => {
      const all = document.querySelectorAll<HTMLInputElement>('a, button, input, textarea');
      const effects = document.getAnimations().map(({ effect }) => effect as KeyframeEffect);
      const moves = (each: Element) => effects.some(({ target }) => target?.contains(each));
      const nameOf = (each: HTMLInputElement) =>
        each.ariaLabel ?? (each.labels?.[0] ?? each).innerText.trim();
      const isSeen = (each: Element) => each.checkVisibility({ visibilityProperty: true });
      // The last one lies on top.
      return [...all].findLast(
        (each) => nameOf(each).startsWith(wanted) && isSeen(each) && !moves(each),
      );
    }, name);
    if (!element) throw new Error(`Nothing called "${name}" stands still`);
    return `${this.session}/element/${(element as unknown as Record<string, string>)[ELEMENT]}`;
  }
}

async function ask<Answer>(method: string, address: string, body?: object): Promise<Answer> {
  const answer = await fetch(address, {
    method,
    body: body && JSON.stringify(body),
    signal: AbortSignal.timeout(30_000),
  });
  const { value } = (await answer.json()) as { value: Answer & { error: string; message: string } };
  if (!answer.ok) throw new Error(`${value.error}: ${value.message}`);
  return value;
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}

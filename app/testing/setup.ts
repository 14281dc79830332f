import { afterAll, afterEach } from 'vitest';

// The next test has a device of its own.
afterEach(() => localStorage.clear());

// What still waits after a file's last test would find no page any more.
const timers: ReturnType<typeof setTimeout>[] = [];
for (const name of ['setTimeout', 'setInterval'] as const) {
  const start = globalThis[name] as (...args: unknown[]) => (typeof timers)[0];
  const noted = (...args: unknown[]) => {
    const timer = start(...args);
    timers.push(timer);
    return timer;
  };
  Object.assign(globalThis, { [name]: noted });
}
afterAll(() => timers.forEach((timer) => clearTimeout(timer)));

/** What the tests' page lacks of a browser. */

Object.assign(HTMLDialogElement.prototype, {
  showModal(this: HTMLDialogElement) {
    this.open = true;
  },
  close(this: HTMLDialogElement) {
    if (!this.open) return;
    this.open = false;
    this.dispatchEvent(new Event('close'));
  },
});

Object.defineProperty(screen, 'height', { value: innerHeight });

// The tests' page cannot read nested styles, and says so for each component.
interface TestPage {
  virtualConsole: {
    removeAllListeners(event: string): void;
    on(event: string, listener: (error: Error & { type?: string }) => void): void;
  };
}
const { virtualConsole } = (globalThis as unknown as { jsdom: TestPage }).jsdom;
virtualConsole.removeAllListeners('jsdomError');
virtualConsole.on('jsdomError', (error) => {
  if (error.type !== 'css parsing') console.error(error);
});

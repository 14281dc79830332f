import { afterEach } from 'vitest';

// The next test has a device of its own.
afterEach(() => localStorage.clear());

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

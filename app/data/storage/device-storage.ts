/**
 * Values that outlive the run, in the page's local storage. Both component layers share this one store.
 * A value that is neither an object nor a list is wrapped as {"$$_": value}.
 */
export class DeviceStorage {
  private readonly read = new Map<string, { text: string | null; value: unknown }>();

  put(key: string, value: unknown): this {
    if (value == null) return this.clear(key);
    const text = JSON.stringify(typeof value === 'object' ? value : { [WRAPPED]: value });
    // Remembered as well: a full or refused storage must not lose the value during this run.
    this.read.set(key, { text: write(key, text) ? text : read(key), value });
    return this;
  }

  /** The same object on each call until the stored text changes. */
  get<T = unknown>(key: string): T | undefined {
    const text = read(key);
    let known = this.read.get(key);
    if (known?.text !== text) {
      known = { text, value: parse(text) };
      this.read.set(key, known);
      if (text !== null && known.value === undefined) this.clear(key);
    }
    return known?.value as T | undefined;
  }

  /** For what has to be a text: anybody can change what is stored. */
  getText(key: string): string | undefined {
    const value = this.get(key);
    return typeof value === 'string' ? value : undefined;
  }

  /** The keys that begin with `start` and have a value. */
  getKeys(start: string): string[] {
    const keys = new Set([...storedKeys(), ...this.read.keys()]);
    return [...keys].filter((key) => key.startsWith(start) && this.get(key) !== undefined);
  }

  clear(key: string): this {
    this.read.delete(key);
    try {
      localStorage.removeItem(key);
    } catch {
      // Nothing is stored there.
    }
    return this;
  }
}

const WRAPPED = '$$_';

/** A browser may refuse its storage: without cookies, or to an event inside another site's frame. */
function read(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

function storedKeys(): string[] {
  try {
    return Object.keys(localStorage);
  } catch {
    return [];
  }
}

function write(key: string, text: string): boolean {
  try {
    localStorage.setItem(key, text);
    return true;
  } catch {
    return false;
  }
}

function parse(text: string | null): unknown {
  if (!text) return undefined;
  try {
    const value: unknown = JSON.parse(text);
    if (value === null) return undefined;
    if (typeof value === 'object' && Object.hasOwn(value, WRAPPED)) {
      return (value as Record<string, unknown>)[WRAPPED] ?? undefined;
    }
    return value;
  } catch {
    return undefined;
  }
}

export const deviceStorage = new DeviceStorage();

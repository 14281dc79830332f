import type { TransitionOptions } from '@uirouter/angularjs';
import { isEqual, omitBy } from 'es-toolkit';
import { inject, Injectable } from '@app/kit';
import { AppRoutes } from '@app/shell/routing/routes';

declare module '@app/kit' {
  interface Services {
    $txNavigation: NavigationService;
  }
}

/** A screen that was visited, and what it wants to find again when the attendee comes back. */
export interface NavigationEntry {
  name: string;
  params: Record<string, unknown>;
  /** Its address, without what follows the question mark. */
  path: string;
  data: Record<string, unknown>;
}

interface BrowserEntry {
  index: number;
  url: string | null;
  /** The page need not load anew to get there. */
  sameDocument: boolean;
}

/** What the browser's `navigation` tells. */
interface BrowserHistory {
  currentEntry: BrowserEntry | null;
  entries(): BrowserEntry[];
}

/** The screens visited in this event, the present one last: what "back" goes through. */
@Injectable('$txNavigation')
export class NavigationService {
  private readonly $location = inject('$location');
  private readonly $state = inject('$state');
  private history: NavigationEntry[] = [];
  /** The latest screen was opened by its address, as by the browser's own "back". */
  private isFromAddress = false;

  constructor() {
    inject('$transitions').onStart({}, (transition) => {
      this.isFromAddress = transition.options().source === 'url';
    });
  }

  /** Notes the present screen, once however often it asks. */
  stamp(): this {
    const { current, params } = this.$state;
    const path = this.$location.path();
    const entry = { name: current.name ?? '', params: copyOf(params), path, data: {} };
    const top = this.getCurrentState();
    if (top?.name === entry.name && isEqual(comparable(top.params), comparable(entry.params))) {
      return this;
    }
    // Back on the screen before, the attendee finds it as it was.
    if (this.isFromAddress && this.history.at(-2)?.path === path) this.history.pop();
    else this.history.push(entry);
    return this;
  }

  /** A screen that only leads on gives its place in the browser's history away: `{ location: 'replace' }`. */
  back(options?: Pick<TransitionOptions, 'location'>): this {
    this.forget();
    return this.restore(options);
  }

  forget(): void {
    this.history.pop();
  }

  /** Opens the last noted screen again, or the event's homepage when there is none. */
  restore(options?: Pick<TransitionOptions, 'location'>): this {
    const top = this.getCurrentState();
    if (!top) {
      void this.$state.go(AppRoutes.APP, this.$state.params, { ...options, reload: true });
      return this;
    }
    this.open(top.name, top.params, options);
    return this;
  }

  /**
   * Opens a screen in the place of all steps below `parent`, a state: what was entered in them is sent, and "back" must
   * not lead through the empty ones. Browsers that don't tell what lies before keep those.
   */
  async replaceSteps(parent: string, name: string, params: Record<string, unknown>): Promise<void> {
    while (this.getCurrentState()?.name.startsWith(`${parent}.`)) this.forget();
    const all = new URL(this.$state.href(parent), window.location.href).pathname;
    await goBackWhile(({ url }) => !!url && new URL(url).pathname.startsWith(`${all}/`));
    const { appUrl } = this.$state.params;
    this.open(name, { appUrl, ...params }, { location: 'replace' });
  }

  reset(): void {
    this.history = [];
  }

  canGoBack(): boolean {
    return this.history.length > 1;
  }

  getCurrentState(): NavigationEntry | undefined {
    return this.history.at(-1);
  }

  setData(values: Record<string, unknown>): void;
  setData(key: string, value: unknown): void;
  setData(key: string | Record<string, unknown>, value?: unknown): void {
    const values = typeof key === 'string' ? { [key]: value } : key;
    Object.assign(this.getCurrentState()?.data ?? {}, values);
  }

  getData(): Record<string, unknown> | undefined;
  getData(key: string): unknown;
  getData(key?: string): unknown {
    const data = this.getCurrentState()?.data;
    return key === undefined ? data : data?.[key];
  }

  private open(
    name: string,
    params: Record<string, unknown>,
    options?: Pick<TransitionOptions, 'location'>,
  ): void {
    const opened = this.$state.go(name, params, { ...options, inherit: false });
    if (options?.location !== 'replace') return;
    // The address changes at the end of the digest.
    const settled = () => void setTimeout(leaveTwin);
    opened.then(settled, () => undefined);
  }
}

/** Goes back in the browser's history to the first of the entries in a row that are such, the present one among them. */
async function goBackWhile(isSuch: (entry: BrowserEntry) => boolean): Promise<void> {
  const { navigation } = window as { navigation?: BrowserHistory };
  const index = navigation?.currentEntry?.index ?? 0;
  const before = navigation?.entries().slice(0, index).reverse() ?? [];
  const other = before.findIndex((entry) => !entry.sameDocument || !isSuch(entry));
  const steps = other < 0 ? before.length : other;
  if (steps === 0) return;
  const there = new Promise((resolve) => {
    window.addEventListener('popstate', resolve, { once: true });
  });
  window.history.go(-steps);
  await there;
}

/**
 * A screen that was reopened in the place of the one after it stands in the browser's history twice in a row. From the
 * first of the two a single "back" leads on. Browsers that don't tell what lies before need one more.
 */
function leaveTwin(): void {
  const { navigation } = window as { navigation?: BrowserHistory };
  if (!navigation?.currentEntry) return;
  const { index, url } = navigation.currentEntry;
  if (navigation.entries()[index - 1]?.url === url) window.history.back();
}

/** Plain values of its own: the router goes on changing its object. */
function copyOf(params: object): Record<string, unknown> {
  return JSON.parse(JSON.stringify(params)) as Record<string, unknown>;
}

/** The router's own parameters say nothing about the screen. */
function comparable(params: Record<string, unknown>): Record<string, unknown> {
  return omitBy(params, (_value, name) => String(name).startsWith('$'));
}

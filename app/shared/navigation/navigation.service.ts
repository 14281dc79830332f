import type { TransitionOptions } from '@uirouter/angularjs';
import { isEqual, omitBy } from 'es-toolkit';
import { inject, Injectable } from '@app/kit';
import { leaveTwin } from '@app/shared/dialogs/back-steps';
import { AppRoutes } from '@app/shell/routing/routes';
import { countTwins } from './browser-history';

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

/** The screens visited in this event, the present one last: what "back" goes through. */
@Injectable('$txNavigation')
export class NavigationService {
  private readonly $location = inject('$location');
  private readonly $state = inject('$state');
  private history: NavigationEntry[] = [];
  /** The latest screen was opened by its address, as by the browser's own "back". */
  private isFromAddress = false;
  /** The address from which the present screen was opened: "back" leads there. */
  private openedFrom?: string;

  constructor() {
    const transitions = inject('$transitions');
    transitions.onStart({}, (transition) => {
      const { location: place, source } = transition.options();
      this.isFromAddress = source === 'url';
      if (this.isFromAddress) this.openedFrom = undefined;
      else if (place !== 'replace') this.openedFrom = location.href;
    });
    // The screen stands, and has another filter or search: whoever comes back finds the latest.
    transitions.onSuccess({}, (transition) => {
      const top = this.getCurrentState();
      if (top && transition.dynamic()) top.params = copyOf(transition.params());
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
    // Back on an earlier screen, the attendee finds it as it was. Two quick steps pass over one that never stood.
    const earlier = this.history.slice(0, -1).findLastIndex((each) => each.path === path);
    if (this.isFromAddress && earlier >= 0) this.history.length = earlier + 1;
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
    const opened = this.$state.go(top.name, top.params, { ...options, inherit: false });
    const settled = ({ name }: { name?: string }) => {
      // It has led on, as to the login: "back" from there must not lead to it again.
      if (name !== top.name) this.history = this.history.filter((entry) => entry !== top);
      if (options?.location === 'replace') this.leaveTwin();
    };
    opened.then(settled, () => undefined);
    return this;
  }

  /** For a screen that has opened in the place of another one: "back" must not lead to the same one first. */
  leaveTwin(): void {
    // The address changes at the end of the digest.
    setTimeout(() => leaveTwin(() => this.isTwin()));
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

  /**
   * Whether a screen stands in the browser's history twice in a row, for it was reopened in the place of the one after
   * it. From the first of the two a single "back" leads on.
   */
  private isTwin(): boolean {
    const twins = countTwins();
    return twins === undefined ? this.openedFrom === location.href : twins > 0;
  }
}

/** Plain values of its own: the router goes on changing its object. */
function copyOf(params: object): Record<string, unknown> {
  return JSON.parse(JSON.stringify(params)) as Record<string, unknown>;
}

/** The router's own parameters say nothing about the screen, nor do those without a value. */
function comparable(params: Record<string, unknown>): Record<string, unknown> {
  return omitBy(params, (value, name) => value === null || String(name).startsWith('$'));
}

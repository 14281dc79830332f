/*
 * Sets up the tracker from the deployment's settings and reports events with a category made of
 * the user, the app and the items viewed. Views leave their item in currentItems, so that later
 * clicks are told as lying below them. The user and the app are read afresh for each event.
 * setItemsFromNavigation() and clear() replace that trail.
 */
import { Injectable, inject } from '@angular/core';
import { native } from '@app/data/device/native';
import { PolyfillService } from '@app/kit';
import type { AnalyticsItem, AnalyticsOption } from './analytics-options.service';
import { createTracker, sendEvent } from './tracker';

/** Tells of Angular screens what `tx-analytics` tells of AngularJS ones. */
@Injectable({ providedIn: 'root' })
export class AnalyticsService {
  private readonly polyfills = inject(PolyfillService);
  private currentItems: AnalyticsItem[] = [];

  setup(): void {
    // Without a key the tracker is still called, with no id, which keeps it from loading or
    // sending.
    if (!CONFIG.GaKey) {
      createTracker(undefined);
      console.error('Google analytics is not available!');
      return;
    }
    console.info('Setting up Google Analytics');
    const { cordova, device } = native();
    const isLocal = location.hostname === 'localhost';
    createTracker(
      CONFIG.GaKey,
      cordova && device ? { clientId: device.uuid } : { cookieDomain: isLocal ? 'none' : 'auto' },
    );
  }

  /**
   * After a view of stream 1, a click on play gives stream(1).play(1), but play is not kept. A
   * view of stream 2 then replaces the 1, as the last key is the same.
   */
  emit({ event, item, label }: AnalyticsOption): void {
    const last = this.currentItems.at(-1);
    let items = this.currentItems;
    if (last?.key === item.key) {
      last.value = item.value;
    } else {
      // Copies the item, since a later event with the same key overwrites the stored value and
      // would otherwise change the caller's record.
      items = [...items, { ...item }];
      if (event === 'VIEW') this.currentItems = items;
    }
    const user = this.polyfills.get('$txAuthToken').getPerson()?.user;
    const app: unknown = this.polyfills.get('$state').params['appUrl'];
    const around = [
      { key: 'user', value: user },
      { key: 'app', value: app },
    ];
    this.sendAnalytics(this.getCategory([...around, ...items]), event, label);
  }

  /**
   * Items without a usable value drop out with their dot: no user, app 'demo' and stream '2' give
   * app(demo).stream(2).
   */
  getCategory(items: readonly AnalyticsItem[]): string {
    return items.reduce((category, item) => this.appendItemIfValid(category, item), '');
  }

  /** An item counts when its value is a text. */
  appendItemIfValid(category: string, { key, value }: AnalyticsItem): string {
    if (typeof value !== 'string' || !value) return category;
    return `${category && `${category}.`}${key}(${value})`;
  }

  clear(): void {
    this.currentItems = [];
  }

  sendAnalytics(category: string, action: string, label?: string): void {
    console.log('emitting', category, action, label);
    sendEvent(category, action, label);
  }

  setItemsFromNavigation(state: string, params: Record<string, unknown>): void {
    this.currentItems = [{ key: 'app', value: params['appUrl'] }];
    // Looks for a whole part of the state's name: app.modules counts, app.modules-list would not.
    if (state.split('.').includes('modules')) {
      this.currentItems.push({ key: 'module', value: params['id'] });
    }
  }

  /**
   * Leaves the current items aside and names the user twice, in the category and as the label.
   */
  emitUserAuthEvent(user: string, app: string, action: string): void {
    const items = [
      { key: 'user', value: user },
      { key: 'app', value: app },
    ];
    this.sendAnalytics(this.getCategory(items), action, user);
  }
}

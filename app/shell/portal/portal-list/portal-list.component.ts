import { Component, derived, inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { records, type Records } from '@app/data/loading/records';
import '@app/shared/records/records-notice.component';
import { searchedList } from '@app/shared/search/searched-list';
import type { AppComponent } from '@app/shell/app/app.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { $txPortalApps, type PortalApp } from '../portal.models';
import '../portal-list-item-featured/portal-list-item-featured.component';
import '../portal-list-item/portal-list-item.component';
import style from './portal-list.component.css';
import template from './portal-list.component.html';

type Filter = (entry: PortalApp, event: App | undefined, now: number) => boolean;

/** What each filter shows, by the key of its text. An event that is not known yet has no times. */
const filters = {
  PORTAL_FILTER_UPCOMING: (_, event, now) => !!event && +event.start >= now,
  PORTAL_FILTER_FEATURE: (entry) => entry.featured,
  PORTAL_FILTER_PAST: (_, event, now) => !!event && +event.end <= now,
  PORTAL_FILTER_LIVE: (_, event, now) => !!event && +event.start <= now && +event.end >= now,
  PORTAL_FILTER_ALL: () => true,
} satisfies Record<string, Filter>;

type FilterKey = keyof typeof filters;

/** The portal's events: search, filters, and a way into each. */
@Component({
  selector: 'txPortalList',
  inputs: { heading: '@', records: '<' },
  require: { txApp: '^txApp', txModule: '^txModule' },
  template,
  style,
})
export class PortalListComponent {
  heading?: string;
  records!: Records<unknown, 'entries'>;
  txApp!: AppComponent;
  txModule!: ModuleComponent;

  readonly filters = Object.keys(filters) as FilterKey[];
  filter: FilterKey = 'PORTAL_FILTER_ALL';
  isPanelOpen = false;

  private readonly App = inject(App);
  private readonly Entry = inject($txPortalApps);
  private readonly portals = inject('portalService');
  private readonly fetched = new Set<string>();
  /** Events that the server does not know: there is nothing to enter. */
  private readonly gone = new Set<string>();
  /** Names and dates stand in the events' own records. */
  readonly events = records({ lists: { events: () => this.fetchEvents() } });

  /** The entries that the filter leaves, found by the names of their events. */
  readonly list = searchedList(
    () =>
      this.Entry.cache.query({ module: this.txModule.getModule().id }, (entry) =>
        this.getFiltered(entry),
      ),
    (entry) => [this.getRelatedApp(entry)?.name],
    () => [this.App.cache.query()],
  );
  readonly shown = derived(
    () => [this.getApps()],
    (apps) => {
      const inOrder = [...apps].sort((a, b) => a.order - b.order);
      return {
        featured: inOrder.filter(({ featured }) => featured),
        others: inOrder.filter(({ featured }) => !featured),
      };
    },
  );

  constructor() {
    inject('$scope').$watch(
      () => this.entries,
      (entries, before) => entries !== before && this.events.again(),
    );
  }

  get entries(): readonly PortalApp[] {
    return this.Entry.cache.query({ module: this.txModule.getModule().id });
  }

  getApps(): readonly PortalApp[] {
    return this.list.found();
  }

  getFiltered(entry: PortalApp): boolean {
    const isGone = this.gone.has(entry.related_app);
    return !isGone && filters[this.filter](entry, this.getRelatedApp(entry), Date.now());
  }

  getRelatedApp(entry: PortalApp): App | undefined {
    return this.App.cache.single(entry.related_app);
  }

  /** Without the names of all events nobody can say that there is none. */
  isNothingFound(): boolean {
    const isKnown = this.entries.length > 0 && this.events.lists.events === 'loaded';
    return isKnown && this.getApps().length === 0;
  }

  select(filter: FilterKey): void {
    this.filter = filter;
    this.isPanelOpen = false;
  }

  onClickPortalItem(entry: PortalApp): void {
    const { url_name, name } = this.txApp.getApp()!;
    this.portals.goToPortalApp(entry, url_name, name);
  }

  private async fetchEvents(): Promise<void> {
    // A list that has loaded once never counts as failed: without entries, this one stays on its way.
    if (this.entries.length === 0) await new Promise(() => undefined);
    const names = this.entries.map(({ related_app }) => related_app);
    const missing = names.filter((name) => !this.fetched.has(name));
    await Promise.all(missing.map((name) => this.fetchEvent(name)));
  }

  private async fetchEvent(url_name: string): Promise<void> {
    try {
      await this.App.cache.fromPromise(this.App.get({ url_name }).$promise);
      this.fetched.add(url_name);
      this.gone.delete(url_name);
    } catch (failure) {
      const { status } = failure as { status?: number };
      if (status === 404) this.gone.add(url_name);
      // One that is not for visitors may be entered after a sign-in.
      else if (status !== 403) throw failure;
    }
  }
}

import { Component, inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { records } from '@app/data/loading/records';
import { frameUrl } from '@app/data/requests/addresses';
import { formatDate } from '@app/shared/dates/dates';
import { $txPortalApps, type PortalApp } from '../portal.models';
import '../portal-info-actions/portal-info-actions.component';
import style from './portal-info.component.css';
import template from './portal-info.component.html';
import '@app/shared/content/compile-html.directive';
import '@app/shared/records/records-notice.component';

/** Tells about an event before the attendee enters it. */
@Component({
  selector: 'txPortalInfo',
  inputs: { appId: '<', moduleId: '<' },
  template,
  style,
})
export class PortalInfoComponent {
  appId!: number;
  moduleId!: number;
  /** The address of the map, when it may stand in a frame. */
  map?: string;

  private readonly App = inject(App);
  private readonly Entry = inject($txPortalApps);
  private readonly navigation = inject('$txNavigation');
  private entry?: PortalApp;

  readonly records = records({
    record: { cached: () => this.getPortalApp(), ask: (app) => this.fetch(app) },
  });

  $onInit(): void {
    this.navigation.stamp();
  }

  $doCheck(): void {
    const entry = this.getPortalApp();
    if (entry === this.entry) return;
    this.entry = entry;
    this.map = frameUrl(entry?.google_map_link);
  }

  getPortalApp(): PortalApp | undefined {
    return this.Entry.cache.single(this.appId);
  }

  getRelatedApp(): App | undefined {
    return this.App.cache.single(this.entry?.related_app);
  }

  getStart(): string {
    const event = this.getRelatedApp();
    return formatDate(event?.start, 'DD MMMM YY', event?.timezone);
  }

  private async fetch(app: string): Promise<void> {
    const { appId: id, moduleId: module } = this;
    const { $promise } = this.Entry.queryByModule({ app, module, id });
    await this.Entry.cache.fromPromise($promise, false, app);
    // Who comes by a link has not seen the list, which reads the events.
    const url_name = this.getPortalApp()?.related_app;
    if (!url_name || this.getRelatedApp()) return;
    const event = this.App.get({ url_name }).$promise;
    this.App.cache.fromPromise(event, false, app).catch(() => undefined);
  }
}

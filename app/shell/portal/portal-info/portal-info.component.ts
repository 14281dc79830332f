import { Component, inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { frameUrl } from '@app/data/requests/addresses';
import { formatDate } from '@app/shared/dates/dates';
import type { AppComponent } from '@app/shell/app/app.component';
import { $txPortalApps, type PortalApp } from '../portal.models';
import '../portal-info-actions/portal-info-actions.component';
import style from './portal-info.component.css';
import template from './portal-info.component.html';
import '@app/shared/content/compile-html.directive';

/** Tells about an event before the attendee enters it. */
@Component({
  selector: 'txPortalInfo',
  inputs: { appId: '<', moduleId: '<' },
  require: { txApp: '^txApp' },
  template,
  style,
})
export class PortalInfoComponent {
  appId!: number;
  moduleId!: number;
  txApp!: AppComponent;
  isLoading = true;
  /** The address of the map, when it may stand in a frame. */
  map?: string;

  private readonly App = inject(App);
  private readonly Entry = inject($txPortalApps);
  private readonly navigation = inject('$txNavigation');
  private entry?: PortalApp;

  $onInit(): void {
    this.navigation.stamp();
    void this.fetch();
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

  /** A failure leaves what is known. */
  private async fetch(): Promise<void> {
    const app = this.txApp.getUrlName();
    const { appId: id, moduleId: module } = this;
    const { $promise } = this.Entry.queryByModule({ app, module, id });
    await this.Entry.cache.fromPromise($promise, false, app).catch(() => undefined);
    this.isLoading = false;
    // Who comes by a link has not seen the list, which reads the events.
    const url_name = this.getPortalApp()?.related_app;
    if (!url_name || this.getRelatedApp()) return;
    await this.App.cache
      .fromPromise(this.App.get({ url_name }).$promise, false, app)
      .catch(() => undefined);
  }
}

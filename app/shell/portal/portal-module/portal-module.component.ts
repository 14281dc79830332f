import { moduleRecords } from '@app/data/loading/records';
import { Component, inject } from '@app/kit';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { $txPortalApps, $txPortalModule, type PortalModule } from '../portal.models';
import '../portal-list/portal-list.component';
import template from './portal-module.component.html';

/** Keeps the portal's entries fresh while it is on show. */
@Component({
  selector: 'txPortalModule',
  require: { txModule: '^txModule' },
  template,
})
export class PortalModuleComponent {
  txModule!: ModuleComponent;

  private readonly Apps = inject($txPortalApps);
  readonly records = moduleRecords($txPortalModule, {
    // Who signs in may see other events.
    entries: (app) => this.syncPortalApps(app),
  });

  getPortalModule(): PortalModule | undefined {
    return this.records.record;
  }

  getTitle(): string | undefined {
    return this.getPortalModule()?.title;
  }

  private syncPortalApps(app: string): PromiseLike<void> {
    const { id: module } = this.txModule.getModule();
    return this.Apps.cache.replace(
      this.Apps.queryByModule({ app, module }).$promise,
      { module },
      app,
    );
  }
}

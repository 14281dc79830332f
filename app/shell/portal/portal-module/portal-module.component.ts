import { Component, inject, lifetime } from '@app/kit';
import { BrowserVisibilityService } from '@app/data/device/browser-visibility.service';
import type { AppComponent } from '@app/shell/app/app.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import type { Module } from '@app/shell/modules/modules.models';
import { $txPortalApps, $txPortalModule, type PortalModule } from '../portal.models';
import '../portal-list/portal-list.component';
import template from './portal-module.component.html';

/** Keeps the portal's entries fresh while it is on show. */
@Component({
  selector: 'txPortalModule',
  require: { txApp: '^txApp', txModule: '^txModule' },
  template,
})
export class PortalModuleComponent {
  txApp!: AppComponent;
  txModule!: ModuleComponent;
  /** Until the entries were asked for, an empty list says nothing. */
  hasSynced = false;

  private readonly Apps = inject($txPortalApps);
  private readonly Portal = inject($txPortalModule);
  private readonly life = lifetime();
  private readonly login = inject('$txAuthToken');
  private readonly scope = inject('$scope');
  private readonly visibility = inject(BrowserVisibilityService);

  $onInit(): void {
    this.life.follow(this.visibility.isVisible$, (isVisible) => {
      if (!isVisible) return;
      void this.syncPortalApps();
      void this.syncPortalModule();
    });
    // Who signs in may see other events.
    this.scope.$watch(
      () => this.isUser(),
      (isUser, wasUser) => {
        if (isUser !== wasUser) void this.syncPortalApps();
      },
    );
  }

  isUser(): boolean {
    return this.login.isAuthenticated();
  }

  isReady(): boolean {
    return !!this.getPortalModule();
  }

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  getModuleId(): number {
    return this.getModule().id;
  }

  getModule(): Module {
    return this.txModule.getModule();
  }

  getPortalModule(): PortalModule | undefined {
    return this.Portal.cache.single(this.getModuleId());
  }

  getTitle(): string | undefined {
    return this.getPortalModule()?.title;
  }

  /** A failure leaves what is known: the list goes on showing it. */
  async syncPortalApps(): Promise<void> {
    const app = this.getAppUrl();
    const module = this.getModuleId();
    try {
      const entries = await this.Apps.queryByModule({ app, module }).$promise;
      this.Apps.cache.clear({ module }, app).push(entries, app);
    } catch {
      // See above.
    } finally {
      this.hasSynced = true;
    }
  }

  async syncPortalModule(): Promise<void> {
    const app = this.getAppUrl();
    const { $promise } = this.Portal.get({ app, module: this.getModuleId() });
    await this.Portal.cache.fromPromise($promise, false, app).catch(() => undefined);
  }
}

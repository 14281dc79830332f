import { angular } from '@app/kit';
import {
  ErrorHandler,
  inject,
  NgModule,
  provideAppInitializer,
  type DoBootstrap,
} from '@angular/core';
import { BrowserModule, REMOVE_STYLES_ON_COMPONENT_DESTROY } from '@angular/platform-browser';
import { setAngularJSGlobal, UpgradeModule } from '@angular/upgrade/static';
import { ANALYTICS_INITIALIZER } from '@app/shell/analytics/analytics.initializer';
import { restoreLoginFromBackup } from '@app/data/identity/token-backup.service';
import { reportException } from '@app/shell/errors/exception-handler';
import { AppConfigService } from './app-config.service';
import { NativeClassesService } from './native-classes.service';
import { olderRoot } from './older-layer';

/** Angular's root module: reads the settings, then starts AngularJS on the page's body. */
@NgModule({
  imports: [BrowserModule, UpgradeModule],
  providers: [
    // To take a closed dialog's styles away makes the browser work out those of the whole page again.
    { provide: REMOVE_STYLES_ON_COMPONENT_DESTROY, useValue: false },
    { provide: ErrorHandler, useValue: { handleError: reportException } },
    provideAppInitializer(() => inject(AppConfigService).loadAppConfig()),
    ANALYTICS_INITIALIZER,
    provideAppInitializer(() => inject(NativeClassesService).setup()),
    provideAppInitializer(restoreLoginFromBackup),
  ],
})
export class AppModule implements DoBootstrap {
  private readonly upgrade = inject(UpgradeModule);

  ngDoBootstrap(): void {
    // The bridge looks for AngularJS when it is loaded, which may be too early.
    setAngularJSGlobal(angular);
    this.upgrade.bootstrap(document.body, [olderRoot], { strictDi: true });
  }
}

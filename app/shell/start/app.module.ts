import { provideHttpClient } from '@angular/common/http';
import { inject, NgModule, provideAppInitializer, type DoBootstrap } from '@angular/core';
import { BrowserModule } from '@angular/platform-browser';
import { UpgradeModule } from '@angular/upgrade/static';
import { isNative, native } from '@app/data/device/native';
import { newerTranslation } from '@app/shared/languages/newer-translation';
import { AppConfigService } from './app-config.service';
import { NativeClassesService } from './native-classes.service';
import { TarvixModuleNG1 } from './older-layer';

/** Between the device's report and the first picture of the page. */
const SPLASH_DELAY = 500;

/** The newer layer's root: reads the settings, then starts the older layer on the page's body. */
@NgModule({
  imports: [BrowserModule, UpgradeModule],
  providers: [
    provideHttpClient(),
    newerTranslation,
    provideAppInitializer(() => inject(AppConfigService).loadAppConfig()),
    provideAppInitializer(() => inject(NativeClassesService).setup()),
  ],
})
export class AppModule implements DoBootstrap {
  private readonly upgrade = inject(UpgradeModule);

  constructor() {
    if (!isNative()) return;
    native().splashscreen?.show();
    setTimeout(() => native().splashscreen?.hide(), SPLASH_DELAY);
  }

  ngDoBootstrap(): void {
    this.upgrade.bootstrap(document.body, [TarvixModuleNG1], { strictDi: true });
  }
}

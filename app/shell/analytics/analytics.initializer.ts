import { inject, provideAppInitializer } from '@angular/core';
import { AppConfigService } from '@app/shell/start/app-config.service';
import { AnalyticsService } from './analytics.service';

/** The tracker's id comes with the deployment's own settings. */
export const ANALYTICS_INITIALIZER = provideAppInitializer(() => {
  const analytics = inject(AnalyticsService);
  return inject(AppConfigService)
    .loadAppConfig()
    .then(() => analytics.setup());
});

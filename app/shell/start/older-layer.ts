import { angular, configure, inject, KIT } from '@app/kit';
import { DownloadingModule } from '@app/data/identity';
import { LoginModule } from '@app/features/account/login/login.module';
import { LanguagesModule } from '@app/shared/languages/languages.module';
import { imagesModule } from '@app/shared/images/images.module';
import { searchState } from '@app/shared/search/search.state';
import { sharedModule } from '@app/shared/shared.module';
import { ThemeModule } from '@app/shared/theme/theme.module';
import { AnalyticsModule } from '@app/shell/analytics/analytics.module';
import { AppModule } from '@app/shell/app/app.module';
import { SponsorshipModule } from '@app/shell/banner-ads/banner-ads.module';
import { ContainerModule } from '@app/shell/container/container.module';
import { DirectlinkModule } from '@app/shell/directlink/directlink.module';
import { ErrorHandlingModule } from '@app/shell/errors/errors.module';
import { HtmlModule } from '@app/shell/html/html.module';
import { IframeModule } from '@app/shell/iframe/iframe.module';
import { registerPlaceholders } from '@app/shell/opening/placeholders';
import { PortalModule } from '@app/shell/portal/portal.module';
import { statesOnDemand } from '@app/shell/routing/states-on-demand';
import { guardTransitions } from '@app/shell/routing/transition-hooks';
import { WidgetModule } from '@app/shell/widget/widget.module';
import { featureModules } from './features';
import './models';
import './always-there';

/** Guards the transitions: the router gathers these hooks after the first one has been asked for. */
const startModule = angular.module('tarvix-ng1', []);
configure(startModule, () => {
  const states = inject('$stateProvider');
  registerPlaceholders(states);
  states.state(searchState(() => import('./search.screens')));
});
guardTransitions(startModule);

/**
 * The older layer's root. Modules load in the order in which they are named, and so do their blocks:
 * that order fixes the order of the request interceptors.
 */
export const TarvixModuleNG1 = angular.module('TarvixModuleNG1', [
  KIT,
  statesOnDemand.name,
  sharedModule.name,
  imagesModule.name,
  LanguagesModule.name,
  AnalyticsModule.name,
  ThemeModule,
  AppModule.name,
  // Before the login's interceptors: a request that they send again successfully has not failed.
  ErrorHandlingModule.name,
  LoginModule.name,
  DownloadingModule.name,
  HtmlModule.name,
  IframeModule.name,
  DirectlinkModule.name,
  WidgetModule.name,
  SponsorshipModule.name,
  PortalModule.name,
  ContainerModule.name,
  startModule.name,
  ...featureModules,
]).name;

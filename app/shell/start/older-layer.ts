import { angular, configure, inject, KIT } from '@app/kit';
import { downloadingModule } from '@app/data/identity';
import { loginModule } from '@app/features/account/login/login.module';
import { languagesModule } from '@app/shared/languages/languages.module';
import { imagesModule } from '@app/shared/images/images.module';
import { searchState } from '@app/shared/search/search.routes';
import { sharedModule } from '@app/shared/shared.module';
import { themeModule } from '@app/shared/theme/theme.module';
import { analyticsModule } from '@app/shell/analytics/analytics.module';
import { shellModule } from '@app/shell/app/shell.module';
import { bannerAdsModule } from '@app/shell/banner-ads/banner-ads.module';
import { containerModule } from '@app/shell/container/container.module';
import { directlinkModule } from '@app/shell/directlink/directlink.module';
import { errorsModule } from '@app/shell/errors/errors.module';
import { htmlModule } from '@app/shell/html/html.module';
import { iframeModule } from '@app/shell/iframe/iframe.module';
import { portalModule } from '@app/shell/portal/portal.module';
import { guardTransitions } from '@app/shell/routing/transition-hooks';
import { widgetModule } from '@app/shell/widget/widget.module';
import { featureModules } from './features';
import './always-there';

/** Guards the transitions: the router gathers these hooks after the first one has been asked for. */
const startModule = angular.module('tarvix-ng1', []);
configure(startModule, () => {
  const states = inject('$stateProvider');
  states.state(searchState(() => import('./search.screens')));
});
guardTransitions(startModule);

/**
 * AngularJS's root module. Modules load in the order in which they are named, and so do their blocks:
 * that order fixes the order of the request interceptors.
 */
export const olderRoot = angular.module('TarvixModuleNG1', [
  KIT,
  sharedModule.name,
  imagesModule.name,
  languagesModule.name,
  analyticsModule.name,
  themeModule.name,
  shellModule.name,
  // Before the login's interceptors: a request that they send again successfully has not failed.
  errorsModule.name,
  loginModule.name,
  downloadingModule.name,
  htmlModule.name,
  iframeModule.name,
  directlinkModule.name,
  widgetModule.name,
  bannerAdsModule.name,
  portalModule.name,
  containerModule.name,
  startModule.name,
  ...featureModules,
]).name;

import angular from 'angular';
import { KIT } from '@app/kit';
import { sharedModule } from '@app/shared/shared.module';
import { LanguagesModule } from '@app/shared/languages/languages.module';
import './models';
import '@app/shared/icons/icon.element';
import '@app/data/device/device.service';
import { DownloadingModule } from '@app/data/identity';
import { LoginModule } from '@app/features/account/login/login.module';
import '@app/features/account/terms';
import '@app/shared/template-elements';
import { AnalyticsModule } from '@app/shell/analytics/analytics.module';
import { ErrorHandlingModule } from '@app/shell/errors/errors.module';
import '@app/shell/actions/action-runner.service';
import '@app/shell/links/deeplinks.service';
import '@app/shell/links/href.directive';
import '@app/shell/splash/splashscreen';
import '@app/shell/splash/performance';

/**
 * The older layer's root. Modules load in the order in which they are named, and so do their blocks:
 * that order fixes the order of the request interceptors.
 */
export const TarvixModuleNG1 = angular.module('TarvixModuleNG1', [
  KIT,
  sharedModule.name,
  LanguagesModule.name,
  // Before the login's interceptors: a request that they send again successfully has not failed.
  ErrorHandlingModule.name,
  LoginModule.name,
  DownloadingModule.name,
  AnalyticsModule.name,
]).name;

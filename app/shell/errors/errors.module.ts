import { angular, configure, inject } from '@app/kit';
import './app-failed/app-failed.component';
import './error-page/error-page.component';
import './error.interceptor';
import './exception-handler';

export const errorsModule = angular.module('tarvix.error-handling', []);

configure(errorsModule, () => {
  inject('$httpProvider').interceptors.push('$txErrorInterceptor');
  // Callers may leave a failed request to the interceptor.
  inject('$qProvider').errorOnUnhandledRejections(false);
});

/*
 * Reports a page view after each successful transition of the router, and brings in the directive
 * and services that AngularJS screens use for analytics.
 */
import uiRouter, { type Transition } from '@uirouter/angularjs';
import { angular, inject, onRun } from '@app/kit';
import './analytics.directive';
import './analytics-dashboard';
import './analytics-node';
import { sendPageView } from './tracker';

export const analyticsModule = angular.module('tarvix.components.analytics', [uiRouter]);

onRun(analyticsModule, function AnalyticsRun() {
  const $location = inject('$location');
  inject('$transitions').onSuccess({}, (transition) =>
    sendPageView(pathWithoutToken(transition, $location.path())),
  );
});

/** A mailed link may carry its token in the path: that is nobody else's to know. */
function pathWithoutToken(transition: Transition, path: string): string {
  // A path without a token goes out as it is. Otherwise the address is built anew from the state's
  // pattern with the token left empty, and cut at the question mark: /demo/verify/abc becomes
  // /demo/verify/.
  const values = transition.params();
  if (!values['token']) return path;
  const address = transition.$to().url.format({ ...values, token: '' }) ?? '';
  return address.split('?')[0]!;
}

import { angular, configure, inject } from '@app/kit';
import { NO_APP_PATH } from '@app/data/environment/constants';
import { isNative } from '@app/data/device/native';
import { AppStartupResolver } from '../opening/app-startup.resolver';
import { ModuleStartupResolver } from '../modules/module.resolvers';
import { RedirectResolver } from './guards';
import { getResolverAsResolve } from './resolver';
import { AppRoutes, ErrorHandlingRoutes, ModulesRoutes } from './routes';

/** The top of the state tree. Modules' screens hang below "app.modules", a person's own below "app.user". */
export const appRouter = angular.module('tarvix.components.app.router', ['ui.router']);

configure(appRouter, () => {
  const $urlRouterProvider = inject('$urlRouterProvider');
  const urls = inject('$urlServiceProvider');
  const states = inject('$stateProvider');

  inject('$locationProvider').html5Mode(!isNative());
  urls.config.caseInsensitive(false);
  urls.config.strictMode(false);
  $urlRouterProvider.otherwise(($injector, $location) => {
    const $state = $injector.get('$state');
    // A link to the first page of the event's own site opens the event.
    const appUrl = $location.path().split('/')[1] || ($state.params['appUrl'] as string);
    // "Back" from the event gets out, not to the address that led here.
    if (appUrl) $state.go(AppRoutes.APP, { appUrl }, { location: 'replace' });
    // A phone build and a site for one event know theirs; any other bare address names none.
    else if (!isNative() && !globalThis.APP) $state.go(ErrorHandlingRoutes.NO_EVENT);
  });

  // The hooks do it: the router would before a transition counts, and open a screen over a newer one.
  states.decorator('lazyLoad', () => undefined);

  states
    .state({
      name: AppRoutes.APP,
      // Never empty: the bare address is no event.
      url: '/{appUrl:[^/]+}',
      template: `
        <p hidden>Loaded</p>
        <tx-app ng-if="$resolve.urlName" url-name="{{ $resolve.urlName }}"></tx-app>
      `,
      resolve: { urlName: getResolverAsResolve(AppStartupResolver).toPromise() },
    })
    .state({
      name: AppRoutes.APP_USER,
      url: '/user',
      abstract: true,
      template: '<ui-view></ui-view>',
    })
    .state({
      name: ModulesRoutes.APP_MODULE,
      url: '/modules/:id',
      component: 'txModuleOutlet',
      resolve: { module: getResolverAsResolve(ModuleStartupResolver) },
    })
    .state({
      name: ErrorHandlingRoutes.APP_ERROR,
      url: '/error?redirect',
      component: 'txErrorPage',
      resolve: { redirect: getResolverAsResolve(RedirectResolver) },
    })
    .state({
      name: ErrorHandlingRoutes.NO_APP,
      url: `/${NO_APP_PATH}/:appUrl?redirect`,
      component: 'txAppFailed',
    })
    .state({
      name: ErrorHandlingRoutes.NO_EVENT,
      template: '<main class="tx-empty"><h1 translate="ERR0R_404_MESSAGE"></h1></main>',
    });
});

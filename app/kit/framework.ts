import type {
  StateParams,
  StateProvider,
  StateService,
  TransitionService,
  UIRouterGlobals,
  UrlRouterProvider,
  UrlService,
} from '@uirouter/angularjs';
import type * as ng from 'angular';

/** The names of AngularJS and of its router, so that `inject('$http')` is typed. */
declare module './inject' {
  interface Services {
    $compile: ng.ICompileService;
    $controller: ng.IControllerService;
    $document: ng.IDocumentService;
    $exceptionHandler: ng.IExceptionHandlerService;
    $filter: ng.IFilterService;
    $http: ng.IHttpService;
    $httpParamSerializer: ng.IHttpParamSerializer;
    $injector: ng.auto.IInjectorService;
    $interpolate: ng.IInterpolateService;
    $interval: ng.IIntervalService;
    $location: ng.ILocationService;
    $log: ng.ILogService;
    $parse: ng.IParseService;
    $q: ng.IQService;
    $rootScope: ng.IRootScopeService;
    $sce: ng.ISCEService;
    $timeout: ng.ITimeoutService;
    $window: ng.IWindowService;

    $state: StateService;
    $stateParams: StateParams;
    $transitions: TransitionService;
    $uiRouterGlobals: UIRouterGlobals;
    $urlService: UrlService;

    // Only while a component or directive is constructed.
    $scope: ng.IScope;
    $element: JQLite;
    $attrs: ng.IAttributes;
    $transclude: ng.ITranscludeFunction;

    // Only in configure().
    $compileProvider: ng.ICompileProvider;
    $httpProvider: ng.IHttpProvider;
    $locationProvider: ng.ILocationProvider;
    $provide: ng.auto.IProvideService;
    $qProvider: ng.IQProvider;
    $sceProvider: ng.ISCEProvider;
    $stateProvider: StateProvider;
    $urlRouterProvider: UrlRouterProvider;
    $urlServiceProvider: UrlService;
  }
}

declare module '@uirouter/core' {
  /** `lazyLoad: () => import('./map.component')`: what the chunk exports is nobody's concern. */
  // eslint-disable-next-line @typescript-eslint/consistent-indexed-object-style -- only an interface joins the router's own
  interface LazyLoadResult {
    [exported: string]: unknown;
  }
}

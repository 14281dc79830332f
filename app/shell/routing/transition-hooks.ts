import { RejectType, type HookResult, type Rejection, type Transition } from '@uirouter/angularjs';
import type { IModule } from 'angular';
import { afterPicture, inject, onRun, outsidePage, withInjector, type Type } from '@app/kit';
import { ContainerAppResolver } from '../container/container-app.resolver';
import { ContainerRoutes } from '../container/container.routes';
import { firstScreenStands } from '@app/data/loading/first-screen';
import { loggable } from '@app/data/requests/request-line';
import { leaveSteps, matchSteps, noteAddress } from '@app/shared/dialogs/back-steps';
import '../errors/failures.service';
import { EventOnShow } from '../opening/event-on-show';
import { ScriptsLost } from '../opening/load-anew';
import { AuthGuard } from '../sso/auth.guard';
import { SsoRestart } from '../sso/sso.resolver';
import {
  AppHomepageResolver,
  ModuleParentProtectionResolver,
  ModuleRedirectorResolver,
  noApp,
  NoAppGuard,
} from './guards';
import './new-view.directive';
import { leadFocus } from './lead-focus';
import type { Resolver } from './resolver';
import { AppRoutes, ModulesRoutes } from './routes';
import { fetchScreensAhead, loadScreens } from './screen-scripts';

/** What the router says when a newer transition took over, or the screen on show was kept. */
const EXPECTED = [
  'The transition has been superseded by a different transition',
  'The transition has been aborted',
  'The transition was ignored',
];

/** Installs what guards and redirects every transition, in the order in which it has to act. */
export function guardTransitions(module: IModule): void {
  onRun(module, () => {
    const $injector = inject('$injector');
    const $log = inject('$log');
    const transitions = inject('$transitions');

    /** `{ NoAppGuard }`: the name goes into the log. */
    const ask = (kind: string, named: Record<string, Type<Resolver>>) => {
      const [[name, type]] = Object.entries(named) as [[string, Type<Resolver>]];
      return (transition: Transition) => {
        $log.info(kind, name);
        return withInjector($injector, () => inject(type)).resolve(transition) as HookResult;
      };
    };

    inject('$txPerformance').optimise();
    followEventOnShow();
    keepAddress();
    // Before all else: also what a state resolves may stand on them.
    transitions.onStart({}, loadScreens, { priority: 2000 });
    transitions.onError({}, (transition) => {
      const { message, detail } = transition.error() as Rejection;
      if (EXPECTED.includes(message)) return;
      console.error('State Transition Error!', message, loggable(detail));
    });
    // The router would say the same again, with all that a failed request was sent with.
    inject('$state').defaultErrorHandler(() => undefined);
    showSplashBetweenEvents();
    showSlowTransitions();
    leadFocus();
    transitions.onBefore({ to: `${AppRoutes.APP}.**` }, ask('onBefore', { SsoRestart }));
    transitions.onFinish({}, ask('onFinish', { NoAppGuard }));
    transitions.onFinish({ to: AppRoutes.APP }, ask('onFinish', { AppHomepageResolver }));
    transitions.onFinish({}, ask('onFinish', { AuthGuard }));
    const toModule = { to: ModulesRoutes.APP_MODULE };
    const toModules = { to: `${ModulesRoutes.APP_MODULE}.**` };
    transitions.onFinish(toModules, ask('onFinish', { ModuleRedirectorResolver }));
    const toContainer = { to: ContainerRoutes.APP_CONTAINER };
    transitions.onFinish(toContainer, ask('onFinish', { ContainerAppResolver }));
    transitions.onExit(toModule, ask('onExit', { ModuleParentProtectionResolver }));
    nameVisitors();
    keepDialogsOnTop();
    hearOfAddressesOnly();
    tellFirstScreen();
    fetchScreensAhead();
  });
}

const appOf = (transition: Transition, side: 'from' | 'to') =>
  transition.params(side)['appUrl'] as string | undefined;

/**
 * While the next event loads, the last one still stands: who goes on in it, or finds that the next one does
 * not open, is back in the event on show.
 */
function followEventOnShow(): void {
  const $state = inject('$state');
  const event = inject(EventOnShow);
  const splash = inject('$txSplashscreen');
  const transitions = inject('$transitions');
  const globals = inject('$uiRouterGlobals');
  const failures = inject('$txFailures');
  // At the very beginning: a transition to the screen on show gets no further.
  transitions.onBefore({}, (transition) => {
    const shown = appOf(transition, 'from');
    if (shown && shown === appOf(transition, 'to')) event.restore(shown);
  });
  transitions.onError({}, (transition) => {
    const { redirected, type, detail } = transition.error() as Rejection;
    const isReplaced = redirected || (globals.transition && globals.transition !== transition);
    if (isReplaced) return;
    // Not the event that the transition came from: when a slow one fails, a third one may be on show.
    const shown = globals.params['appUrl'] as string | undefined;
    if (shown) {
      event.restore(shown);
      splash.hide();
      // A link has changed the address already, and would lead nowhere when it is tapped again.
      transition.router.urlRouter.update();
      if (detail instanceof ScriptsLost) failures.tell(detail);
    } else if (type === RejectType.ERROR && appOf(transition, 'to')) {
      const target = noApp(transition);
      // "Back" from there must not lead to the address that failed.
      const location = transition.from().name ? true : 'replace';
      void $state.go(target.name(), target.params(), { location });
    }
  });
  // "Back" to the address on show: the router sees nothing to do, and would go on to the other event.
  addEventListener('popstate', () => {
    const { current, params } = globals;
    const isOnShow = location.href.endsWith($state.href(current, params));
    if (globals.transition && isOnShow) void $state.go(current, params);
  });
}

/**
 * Who asks for the very screen that the browser's "back" is about to open finds the router doing nothing, but for writing
 * the address of the screen on show over that of the next one.
 */
function keepAddress(): void {
  const urls = inject('$urlService');
  inject('$transitions').onCreate({}, (transition) => {
    if (transition.options().source !== 'url') return;
    const [path, address] = [urls.path(), urls.url()];
    transition.onSuccess({}, () => {
      if (urls.path() === path) return;
      urls.url(address, true);
      transition.router.urlRouter.update(true);
    });
  });
}

function showSplashBetweenEvents(): void {
  const splash = inject('$txSplashscreen');
  const isInApp = (name = '') => name.startsWith(AppRoutes.APP);
  inject('$transitions').onExit({}, (transition) => {
    const changesApp = appOf(transition, 'from') !== appOf(transition, 'to');
    const comesFromOutside = !isInApp(transition.from().name);
    if (isInApp(transition.to().name) && (comesFromOutside || changesApp)) splash.show();
  });
  // Not before all redirects: their scripts and records may be slow, or never come.
  inject('$transitions').onSuccess({}, () => splash.hide());
}

/** How long a tap goes without a sign: the old screen stays until the next one has what it needs. */
const SLOW = 300;

function showSlowTransitions(): void {
  let latest: Transition;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tell = (isSlow: boolean) =>
    document.querySelector('main')?.setAttribute('aria-busy', String(isSlow));
  inject('$transitions').onCreate({}, (transition) => {
    latest = transition;
    timer ??= outsidePage(() => setTimeout(() => tell(true), SLOW));
    const end = () => {
      if (transition !== latest) return;
      clearTimeout(timer);
      timer = undefined;
      tell(false);
    };
    transition.promise.then(end, end);
  });
}

/** A visitor who is not signed in gets a lasting name of their own, for questions and votes. */
function nameVisitors(): void {
  const $log = inject('$log');
  const login = inject('$txAuthToken');
  const visitor = inject('$txAnonToken');
  inject('$transitions').onFinish({}, () => {
    $log.info('onFinish', '$txAnonToken.generate()');
    if (login.isAuthenticated() || visitor.getToken()) return;
    visitor.generate();
  });
}

/** The steps of open dialogs in the browser's history make way for the next screen, and come again above it. */
function keepDialogsOnTop(): void {
  const makeWay = (transition: Transition) => {
    const comeAgain = () => void afterPicture(() => void matchSteps());
    transition.promise.then(comeAgain, comeAgain);
    return leaveSteps();
  };
  // Last of all hooks: the address changes next.
  inject('$transitions').onFinish({}, makeWay, { priority: -1 });
}

/**
 * AngularJS takes a dialog's step for a change of the address. The router would open the screen on show once more, and
 * give up the one that is on its way.
 */
function hearOfAddressesOnly(): void {
  const urls = inject('$urlService');
  const sync = urls.sync.bind(urls);
  let known: string | undefined;
  urls.sync = (change) => {
    noteAddress();
    const isSame = urls.url() === known;
    known = urls.url();
    if (!change || !isSame) sync(change);
  };
}

/** The first screen stands once the router is done and what the screen has asked for is there. */
function tellFirstScreen(): void {
  const $http = inject('$http');
  const stop = inject('$transitions').onSuccess({}, () => {
    stop();
    outsidePage(() => {
      const timer = setInterval(() => {
        if ($http.pendingRequests.length > 0) return;
        clearInterval(timer);
        firstScreenStands();
      }, 100);
    });
  });
}

import '@uirouter/angularjs';
import { angular, configure, constant, inject, intoPage, onRun } from '@app/kit';
import '@app/data/app/app-images-fetcher.service';
import '@app/data/cache/offline-store';
import '@app/data/cache/resource-caches';
import '@app/data/loading/bootstrapper';
import '@app/data/loading/resource.service';
import '@app/data/realtime/ably';
import '@app/data/realtime/realtime';
import '@app/data/requests/tarvix-api';
import '@app/shell/banner-ads/banner-ads-fetcher.service';
import '@app/shell/modules/modules-fetcher.service';
import { pushModule } from './push/push.module';

declare module '@app/kit' {
  interface Services {
    PRIVATE_BROWSING: boolean;
  }
}

/** Tells the data layer where it is: the first AngularJS module, for all others read that. */
export const sharedModule = angular.module('ostrelFront.shared', ['ui.router', pushModule.name]);

configure(sharedModule, () => {
  const api = inject('TarvixApiProvider');
  api.setApiUrl(CONFIG.API_URL);
  api.setFrontendUrl(`${location.protocol}//${location.host}/`);
  // An event opens with some forty lists: one digest serves those that come together.
  inject('$httpProvider').useApplyAsync(true);
  inject('$provide').decorator('$httpBackend', ['$delegate', answerInPage]);
  inject('ResourceCacheProvider').useChannelCaches();
  if (CONFIG.ABLY_KEY) inject('$txAblyProvider').initialise(CONFIG.ABLY_KEY, CONFIG.ABLY_OPTIONS);
  inject('$txRealtimeProvider').register('$txAbly');
});

type Send = (
  method: string,
  url: string,
  body: unknown,
  done: (...answer: never[]) => void,
) => void;

/** The request service sets `onload` and the like, whose calls the page's zone does not see. */
function answerInPage(send: Send): Send {
  const run = intoPage((work: () => void) => work());
  return (method, url, body, done, ...others) =>
    send(method, url, body, (...answer) => run(() => done(...answer)), ...others);
}

/** A state may name another one that is entered in its place: `data: { redirectTo: 'app.user' }`. */
onRun(sharedModule, () => {
  const $log = inject('$log');
  inject('$transitions').onStart({}, function redirectTo(transition) {
    const { redirectTo: name } = (transition.to().data ?? {}) as { redirectTo?: string };
    if (!name) return undefined;
    $log.info('redirectTo', 'resolve', name);
    return transition.router.stateService.target(name, {}, transition.options());
  });
});

/**
 * A page that hides what it stores refuses the older database. Newer browsers have none at all: to call it there
 * all the same would throw, for which a phone reads the whole script a second time.
 */
export const PRIVATE_BROWSING = constant('PRIVATE_BROWSING', refusesDatabase());

function refusesDatabase(): boolean {
  const page = window as unknown as { openDatabase?(...args: null[]): unknown };
  if (!page.openDatabase) return true;
  try {
    page.openDatabase(null, null, null, null);
    return false;
  } catch {
    return true;
  }
}

import '@uirouter/angularjs';
import type { StateDeclaration, UIRouter } from '@uirouter/angularjs';
import { angular, configure, inject } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $uiRouterProvider: UIRouter;
  }
}

/**
 * The router works out what belongs to a state when it gets to know it, for all screens of the app at the start.
 * Here it gets to know a state when somebody names it, or when the address may be the state's.
 */
export const statesOnDemand = angular.module('tarvix.components.app.states', ['ui.router']);

configure(statesOnDemand, () => {
  const { stateRegistry: registry, urlService } = inject('$uiRouterProvider');
  const { matcher, stateQueue } = registry;
  const waiting = new Map<string, StateDeclaration>();

  const meet = (name: string) => {
    const state = waiting.get(name);
    if (!state) return;
    waiting.delete(name);
    stateQueue.register(state);
  };

  registry.register = (state: StateDeclaration) => {
    const { name = '' } = state;
    if (waiting.has(name) || registry.get(name)) throw new Error(`There are two states '${name}'.`);
    waiting.set(name, state);
    return undefined as never;
  };

  // The router asks here for each state that it is told of, and for the parents of those that it meets.
  const { find } = matcher;
  matcher.find = (wanted, base, ...rest) => {
    const name = typeof wanted === 'string' ? wanted : (wanted?.name ?? '');
    meet(base && matcher.isRelative(name) ? matcher.resolvePath(name, base) : name);
    return find.call(matcher, wanted, base, ...rest);
  };

  const { match } = urlService;
  urlService.match = (url) => {
    for (const [name, state] of waiting) if (mayBeAt(url.path, state)) meet(name);
    return match.call(urlService, url);
  };
});

/** What comes before a state's first parameter stands in each of its addresses. */
function mayBeAt(path: string, { url, abstract }: StateDeclaration): boolean {
  if (!url || abstract) return false;
  const [start = ''] = url.split(/[:{*?]/);
  return path.includes(start.replace('^', ''));
}

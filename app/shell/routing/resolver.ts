import type { Transition } from '@uirouter/angularjs';
import { find, firstValueFrom, isObservable } from 'rxjs';
import type { auto } from 'angular';
import { inject, withInjector, type Type } from '@app/kit';
import { loggable } from '@app/data/requests/request-line';

/** Gives a state or a hook what it needs: a plain value, a promise or a stream. */
export interface Resolver<T = unknown> {
  resolve(transition: Transition): T;
}

type ResolveFunction = [
  string,
  string,
  (injector: auto.IInjectorService, transition: Transition) => unknown,
];

/**
 * A resolver as a state's resolve: `resolve: { module: getResolverAsResolve(ModuleStartupResolver) }` hands
 * its result over as it is; with `.toPromise()` the state waits for a stream's first value.
 */
export function getResolverAsResolve(type: Type<Resolver>): ResolveFunction & {
  toPromise(): ResolveFunction;
} {
  const resolve = (injector: auto.IInjectorService, transition: Transition) =>
    withInjector(injector, () => inject(type)).resolve(transition);
  const annotated = (run: typeof resolve): ResolveFunction => ['$injector', '$transition$', run];
  return Object.assign(annotated(resolve), {
    toPromise: () =>
      annotated(async (injector, transition) => {
        await Promise.resolve();
        const result = resolve(injector, transition);
        if (!isObservable(result)) return result;
        try {
          return await firstValueFrom(result.pipe(find(Boolean)), { defaultValue: undefined });
        } catch (error) {
          console.error('Resolver error', loggable(error));
          throw error;
        }
      }),
  });
}

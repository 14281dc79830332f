import type { Transition } from '@uirouter/angularjs';
import {
  catchError,
  defer,
  EMPTY,
  filter,
  from,
  ignoreElements,
  merge,
  of,
  switchMap,
  type Observable,
} from 'rxjs';
import { inject, Injectable } from '@app/kit';
import { afterFirstScreen } from '@app/data/loading/first-screen';
import type { Resolver } from '../routing/resolver';
import { ModuleService } from './module.service';
import { Module } from './modules.models';

function moduleId(transition: Transition): number {
  return parseInt(transition.params()['id'] as string, 10);
}

/** The cached module that a transition names, as soon as there is one. */
@Injectable()
export class ModuleResolver implements Resolver<Observable<Module>> {
  private readonly modules = inject(ModuleService);

  resolve(transition: Transition): Observable<Module> {
    return this.modules.follow(moduleId(transition)).pipe(filter((module) => module !== undefined));
  }
}

/** Reads the module once; without an answer the cached one serves. */
@Injectable()
export class DownloadModuleResolver implements Resolver<Observable<Module>> {
  private readonly Module = inject(Module);

  resolve(transition: Transition): Observable<Module> {
    const id = moduleId(transition);
    const app = transition.params()['appUrl'] as string;
    return defer(() =>
      this.Module.cache.fromPromise(this.Module.get({ app, id }).$promise, false, app),
    ).pipe(
      catchError((error: unknown) => {
        const cached = this.Module.cache.single(id);
        if (cached) return of(cached);
        throw error;
      }),
    );
  }
}

/** What the module's frame shows: the cached record at once, then each newer one, read once the screen stands. */
@Injectable()
export class ModuleStartupResolver implements Resolver<Observable<Module>> {
  private readonly cached = inject(ModuleResolver);
  private readonly download = inject(DownloadModuleResolver);
  private readonly modules = inject(Module).cache;

  resolve(transition: Transition): Observable<Module> {
    // The download fills the cache, which the first stream follows; its failure ends nothing.
    const isKnown = !!this.modules.single(moduleId(transition));
    // A stream that kept the transition would keep all before it, too, for each holds what the last one has given.
    const newer = this.download.resolve(transition);
    const download = from(isKnown ? afterFirstScreen() : Promise.resolve()).pipe(
      switchMap(() => newer),
      ignoreElements(),
      catchError(() => EMPTY),
    );
    return merge(this.cached.resolve(transition), download);
  }
}

import type { Transition } from '@uirouter/angularjs';
import { catchError, defer, filter, map, merge, of, type Observable } from 'rxjs';
import type { Entity, ModelClass } from '@app/data/models/model';
import type { Resolver } from '@app/shell/routing/resolver';

type Settings<R> = R & { module: number };

/** The settings of the module that a state opens: the cached ones, the server's answer and each change. */
export abstract class ModuleSettingsResolver<R extends object> implements Resolver<
  Observable<Entity<Settings<R>>>
> {
  protected abstract readonly Model: ModelClass<Settings<R>>;

  resolve(transition: Transition): Observable<Entity<Settings<R>>> {
    const params = transition.params();
    const app = params['appUrl'] as string;
    const module = parseInt(params['id'] as string, 10);
    const { cache } = this.Model;
    const cached = () => cache.query({ module })[0];
    const download = defer(() =>
      cache.fromPromise(this.Model.get({ app, module }).$promise, false, app),
    ).pipe(
      catchError((error: unknown) => {
        const record = cached();
        // Without a connection the page of the last visit serves.
        if (record) return of(record);
        throw error;
      }),
    );
    const changes = cache.observer.pipe(
      map(cached),
      filter((record) => record !== undefined),
    );
    return merge(download, changes);
  }
}

import type { Transition } from '@uirouter/angularjs';
import { EMPTY, firstValueFrom, map, tap, type Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import { App } from '@app/data/app/app.models';
import type { Resolver } from './resolver';

/** The cached record of the event that a transition leads to: now, and after each change. */
@Injectable()
export class AppResolver implements Resolver<Observable<App | undefined>> {
  private readonly App = inject(App);

  resolve(transition: Transition): Observable<App | undefined> {
    console.log('AppResolver:Resolve:start');
    const appUrl = transition.params()['appUrl'] as string | undefined;
    if (!appUrl) return EMPTY;
    return this.App.cache.observer.pipe(
      map((apps) => apps.find(({ url_name }) => url_name === appUrl)),
      tap(() => console.log('AppResolver:Resolve:end')),
    );
  }

  /** The record as it is now; nothing without one. */
  now(transition: Transition): Promise<App | undefined> {
    return firstValueFrom(this.resolve(transition), { defaultValue: undefined });
  }
}

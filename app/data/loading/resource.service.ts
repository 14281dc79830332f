import type { IPromise } from 'angular';
import { Injectable } from '@app/kit';
import type { ActionCall, ModelClass } from '../models/model';
import { FETCH_WINDOW, throttleRequest } from './throttle';

declare module '@app/kit' {
  interface Services {
    $txResourceService: ResourceService;
  }
}

type Id = number | string;

/** Asks for an event's records again. Screens may call it on every visit: see `throttle()`. */
export type Fetcher<A extends Id[] = []> = (app: string, ...args: A) => IPromise<void>;

/** Makes the functions by which screens keep their records fresh. What comes is the caches' to show. */
@Injectable('$txResourceService')
export class ResourceService {
  /** Whoever asks for a class's records shares its requests. */
  private readonly modules = new WeakMap<object, Fetcher<[Id]>>();
  private readonly singles = new WeakMap<object, Fetcher<[Id]>>();

  /** For all records of a class. */
  curryQueryResourceFetcher<R extends object>(
    model: ModelClass<R>,
    window = FETCH_WINDOW,
  ): Fetcher {
    return fetcher(window, (app) =>
      model.cache.replace(model.query({ app }).$promise, { app }, app),
    );
  }

  /** For the records that a module shows. Those of others stay as they are. */
  curryModuleListFetcher<R extends object>(
    model: ModelClass<R> & { queryByModule: ActionCall<object[]> },
  ): Fetcher<[module: Id]> {
    return fetcher(FETCH_WINDOW, (app, module) =>
      model.cache.take(model.queryByModule({ app, module }).$promise, app),
    );
  }

  /** For the one record that an event has of a class. */
  curryEventResourceFetcher<R extends object>(model: ModelClass<R>): Fetcher {
    return fetcher(FETCH_WINDOW, (app) => model.cache.take(model.get({ app }).$promise, app));
  }

  /** For the settings of a module. */
  curryModuleResourceFetcher<R extends object>(model: ModelClass<R>): Fetcher<[module: Id]> {
    return once(this.modules, model, () =>
      fetcher(FETCH_WINDOW, (app, module) =>
        model.cache.take(model.get({ app, module }).$promise, app),
      ),
    );
  }

  /** For one record. */
  currySingleResourceFetcher<R extends object>(model: ModelClass<R>): Fetcher<[id: Id]> {
    return once(this.singles, model, () =>
      fetcher(FETCH_WINDOW, (app, id) => model.cache.take(model.get({ app, id }).$promise, app)),
    );
  }
}

function once<T>(known: WeakMap<object, T>, key: object, make: () => T): T {
  let value = known.get(key);
  if (!value) {
    value = make();
    known.set(key, value);
  }
  return value;
}

/** Each list of arguments has a window of its own. */
function fetcher<A extends Id[]>(window: number, fetch: Fetcher<A>): Fetcher<A> {
  const fetchers = new Map<string, () => IPromise<void>>();
  return (...args) => {
    const key = args.join();
    let known = fetchers.get(key);
    if (!known) {
      known = throttleRequest(() => fetch(...args), window);
      fetchers.set(key, known);
    }
    return known();
  };
}

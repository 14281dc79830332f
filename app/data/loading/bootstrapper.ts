import { firstValueFrom, from, timeout } from 'rxjs';
import type { IPromise } from 'angular';
import { Configurable, inject, type Token } from '@app/kit';
import { App } from '../app/app.models';
import { languageKey } from '../environment/constants';
import { loginDeleted$ } from '../identity/login-record';
import type { ModelClass } from '../models/model';
import { listOf } from '../requests/list-of';
import { LastingRequest } from './lasting-request';
import { forgetAnswers, LATE, servingFor } from './throttle';

declare module '@app/kit' {
  interface Services {
    $txBootstrapper: Bootstrapper;
    $txBootstrapperProvider: BootstrapperProvider;
  }
}

type Model = string | Token<object>;
type Models = Model | readonly Models[];

/** What a full load of an event reads, by the names of the model classes. */
interface Registry {
  /** One record an event. */
  get: Set<string>;
  query: Set<string>;
  /** Only for whoever is signed in. */
  auth: Set<string>;
  /** The settings of all modules of a type. */
  module: Map<string, string>;
  /** Of those above, what the frame counts and lists on every screen. */
  frame: Set<string>;
}

/** Each feature registers the records that it wants loaded with an event. */
@Configurable('$txBootstrapper')
export class BootstrapperProvider {
  private readonly registry: Registry = {
    get: new Set(),
    query: new Set(),
    auth: new Set(),
    module: new Map(),
    frame: new Set(),
  };

  get(...models: Models[]): this {
    return this.add('get', models);
  }

  query(...models: Models[]): this {
    return this.add('query', models);
  }

  auth(...models: Models[]): this {
    return this.add('auth', models);
  }

  /** These are also read again after each pause in which messages were missed. */
  frame(...models: Models[]): this {
    return this.add('frame', models);
  }

  module(model: Model, type: string): this {
    this.registry.module.set(nameOf(model), type);
    return this;
  }

  $get(): Bootstrapper {
    return new Bootstrapper(this.registry);
  }

  private add(list: 'get' | 'query' | 'auth' | 'frame', models: readonly Models[]): this {
    const all = (models as readonly unknown[]).flat(Infinity) as Model[];
    for (const model of all) this.registry[list].add(nameOf(model));
    return this;
  }
}

const MARKER = 'bootstrap-v2';

/** How many lists are asked for at a time: the pictures of the first screen find a free connection beside them. */
const AT_ONCE = 4;

/** Reads all lists of an event. Each answer goes to that event's records, however late it comes. */
export class Bootstrapper {
  private readonly $http = inject('$http');
  private readonly $injector = inject('$injector');
  private readonly $q = inject('$q');
  private readonly api = inject('TarvixApi');
  private readonly storage = inject('$txTokenStorage');
  private readonly token = inject('$txAuthToken');
  private readonly access = inject('$txAuthAccess');
  private readonly App = inject(App);
  private isLoading = false;
  private latest?: { reader: string; getLeft: () => number; loaded: IPromise<void> };
  /** By the names of the model classes, with their modules' type where they hold its settings. */
  private readonly requests = new Map<string, LastingRequest>();

  constructor(private readonly registry: Registry) {
    loginDeleted$.subscribe(() => this.end());
  }

  /**
   * What nobody has just asked for: after a sign-in two ask for everything, and the screen that opens with an event for
   * its own lists.
   */
  join(app: string): IPromise<void> {
    const { latest } = this;
    if (!latest || latest.getLeft() <= 0) return this.begin(app);
    return latest.reader === this.reader(app) ? latest.loaded : this.full(app);
  }

  /** Everything. Fails with the first answer that does; the others are stored all the same. */
  full(app: string): IPromise<void> {
    forgetAnswers();
    return this.begin(app);
  }

  private begin(app: string): IPromise<void> {
    this.end();
    const loaded = this.loadAll(app);
    const latest = { reader: this.reader(app), getLeft: servingFor(), loaded };
    this.latest = latest;
    loaded.catch(() => {
      if (this.latest === latest) this.latest = undefined;
    });
    return loaded;
  }

  /** Somebody has signed out, or has left the event: what is still to be read of it is not. */
  end(): void {
    this.requests.forEach((request) => request.end());
    this.requests.clear();
    this.latest = undefined;
  }

  private loadAll(app: string): IPromise<void> {
    return this.load(() => {
      const { get, module } = this.registry;
      return [
        ...[...get].map((name) => this.request(name, () => this.readOne(name, app))),
        ...this.lists(app).map((name) => this.listRequest(name, app)),
        ...[...module].map(([name, type]) =>
          this.request(`${name} ${type}`, () => this.readSettings(name, type, app)),
        ),
      ];
    }).then(() => {
      this.storage.put(MARKER, app);
    });
  }

  /** Reads again what depends on who is signed in. */
  auth(app: string): IPromise<void> {
    return this.load(() => [...this.registry.auth].map((name) => this.listRequest(name, app)));
  }

  /** Reads again what the frame shows, unless somebody has just done so. */
  frame(app: string): IPromise<void> {
    const names = this.lists(app).filter((name) => this.registry.frame.has(name));
    return this.load(() => names.map((name) => this.listRequest(name, app)));
  }

  isBootstrapping(): boolean {
    return this.isLoading;
  }

  isBootstrapped(app: string): boolean {
    return this.storage.get(MARKER) === app;
  }

  shouldBeBootstrapped(app: string): boolean {
    const record = this.getApp(app);
    return !!record && !this.access.isLoginRequired(record);
  }

  private lists(app: string): string[] {
    const { query, auth } = this.registry;
    return [...new Set([...query, ...(this.isForMembers(app) ? auth : [])])];
  }

  private load(requests: () => LastingRequest[]): IPromise<void> {
    this.isLoading = true;
    const nextTurn = this.$q<void>((resolve) => setTimeout(resolve));
    return nextTurn.then(() => this.readAll(requests())).finally(() => (this.isLoading = false));
  }

  private readAll(requests: LastingRequest[]): IPromise<void> {
    return this.$q((resolve, reject) => {
      const next = async (): Promise<void> => {
        const request = requests.shift();
        if (!request) return;
        // Those that hang must not hold up all others.
        await firstValueFrom(from(request.send()).pipe(timeout(LATE))).catch(reject);
        return next();
      };
      void Promise.all(Array.from({ length: AT_ONCE }, next)).then(() => resolve());
    });
  }

  private listRequest(name: string, app: string): LastingRequest {
    return this.request(name, () => this.readList(name, app));
  }

  /** Whoever asks for the same again goes on with the same request. */
  private request(name: string, read: () => IPromise<void>): LastingRequest {
    const request = this.requests.get(name) ?? new LastingRequest(read);
    this.requests.set(name, request);
    return request;
  }

  private readOne(name: string, app: string): IPromise<void> {
    const { cache, get } = this.model(name);
    return cache.take(get(this.params(app)).$promise, app);
  }

  private readList(name: string, app: string): IPromise<void> {
    const { cache, query } = this.model(name);
    return cache.getLatest(app) ?? cache.replace(query(this.params(app)).$promise, undefined, app);
  }

  private readSettings(name: string, type: string, app: string): IPromise<void> {
    const path = this.api.url('apps/:app/module-types/:type/', { app, type });
    const settings = this.$http.get(path).then(({ data }) => listOf<object>(data));
    return this.model(name).cache.take(settings, app);
  }

  /** Made when it is first read: the first screen does not wait for some fifty classes. */
  private model(name: string): ModelClass<object> {
    return this.$injector.get(name);
  }

  private reader(app: string): string {
    return [app, this.token.getUsername(), this.storage.get(languageKey(app))].join();
  }

  private params(app: string) {
    return { app, user: this.token.getUsername() };
  }

  private isForMembers(app: string): boolean {
    return !!this.getApp(app) && this.token.isAuthenticated();
  }

  private getApp(app: string): App | undefined {
    return this.App.cache.getData(app)[app];
  }
}

function nameOf(model: Model): string {
  return typeof model === 'string' ? model : model.token;
}

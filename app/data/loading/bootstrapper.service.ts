import type { IPromise } from 'angular';
import { isPlainObject } from 'es-toolkit';
import { inject, Injectable } from '@app/kit';
import { App, type AppRecord } from '../app/app.models';
import { nextTurn } from '../cache/resource-cache';
import { AUTHORIZED_BUNDLE, GENERAL_BUNDLE } from '../environment/constants';
import { loginDeleted$ } from '../identity/login-record';
import { People } from '../people/people.models';
import { readEarly } from '../requests/early';
import { afterFirstScreen } from './first-screen';
import { LastingRequest } from './lasting-request';
import { ModelInjectorService, type Bundle } from './model-injector.service';
import { stopwatch } from './wait';

/** What every visitor of an event gets. */
export type GeneralBundle = Bundle & { app: AppRecord };

/** Loads the bundles of records with which an event opens. */
@Injectable()
export class BootstrapperService {
  private readonly $http = inject('$http');
  private readonly $q = inject('$q');
  private readonly api = inject('TarvixApi');
  private readonly token = inject('$txAuthToken');
  private readonly models = inject(ModelInjectorService);
  private readonly App = inject(App);
  private readonly people = inject(People).cache;
  /** The latest bundles: the second is sent where it may come later. */
  private requests: readonly LastingRequest[] = [];
  /** How long ago the bundles of an event were last asked for. */
  private readonly ages = new Map<string, () => number>();

  constructor() {
    loginDeleted$.subscribe(() => this.end());
  }

  /** Whether the event cannot be shown from what is here. */
  needsBootstrapping(app: string): boolean {
    return !this.App.cache.getData(app)[app];
  }

  general(app: string): IPromise<GeneralBundle> {
    this.ages.set(app, stopwatch());
    return this.load<GeneralBundle>(GENERAL_BUNDLE, app);
  }

  authorized(app: string): IPromise<Bundle> {
    const asked = nextTurn();
    return this.load(AUTHORIZED_BUNDLE, app).then((bundle) => {
      const { people } = bundle;
      // No other request names all people: on this device, who has left the event would stay in it for good.
      if (Array.isArray(people) && people.length > 0) {
        this.people.keepOnly(people as object[], app, asked);
      }
      return bundle;
    });
  }

  /** How old what came with the bundles is, in milliseconds. */
  getAge(app: string): number {
    return this.ages.get(app)?.() ?? Infinity;
  }

  /**
   * Both, or only the general one for a visitor whom the event does not let in. Where older lists are there to
   * show, the newer ones follow behind the first screen: reading them would hold a slow phone up.
   */
  full(app: string, hasOlder = () => false): PromiseLike<unknown> {
    this.end();
    const second = new LastingRequest(() => this.authorized(app));
    const first = new LastingRequest(() =>
      this.general(app).then(({ app: { privacy } }) => {
        const isOpen = privacy === 'public' || this.token.isAuthenticated();
        if (isOpen && !hasOlder()) return this.authorized(app);
        if (isOpen) void afterFirstScreen().then(() => void second.send());
        return undefined;
      }),
    );
    this.requests = [first, second];
    return first.send();
  }

  /** The questions of a live poll. */
  livepoll(app: string, id: number | string): IPromise<void> {
    return this.load('apps/:app/pollgroups/:id/bundle/', app, id).then(() => undefined);
  }

  /** What did not come of them is asked for no more. */
  end(): void {
    this.requests.forEach((request) => request.end());
  }

  private load<B extends Bundle>(path: string, app: string, id?: number | string): IPromise<B> {
    const asked = nextTurn();
    return this.$q
      .when()
      .then(() => this.read<B>(this.api.url(path, { app, id })))
      .then((bundle) => {
        // Each event has some: another network may have answered in the server's place.
        if (!isPlainObject(bundle) || Object.keys(bundle).length === 0) {
          throw new Error(`No records came for ${path}`);
        }
        this.models.inject(bundle, app, asked);
        return bundle;
      });
  }

  private read<B>(url: string): IPromise<B> {
    return readEarly(this.$q, url, () => this.$http.get<B>(url).then(({ data }) => data));
  }
}

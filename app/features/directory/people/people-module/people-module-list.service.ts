import type { Transition } from '@uirouter/angularjs';
import type { IHttpResponse } from 'angular';
import { inject, Injectable } from '@app/kit';
import type { Resolver } from '@app/shell/routing/resolver';
import '../people-list-api.service';
import type { ListedPerson } from '../people-list/person-row';
import { PeopleService } from '../people.service';

declare module '@app/kit' {
  interface Services {
    $txPeopleModuleList: PeopleModuleListService;
  }
}

/** How long attendees wait for the newest list when the device has one: in a cellar, requests may never end. */
const PATIENCE = 8000;

/** An address's "appUrl" and "id". */
type ModuleParams = Record<string, string>;

/** Gives a module's screen the people that it opens with; nothing when they could not be had. */
@Injectable('$txPeopleModuleList')
export class PeopleModuleListService implements Resolver {
  private readonly $state = inject('$state');
  private readonly api = inject('txPeopleApiService');
  private readonly failures = inject('$txFailures');
  private readonly people = inject(PeopleService);
  private readonly routes = inject('LoginRoutes');
  private readonly token = inject('$txAuthToken');
  private readonly lists = new Map<string, readonly ListedPerson[]>();

  /** The newest list that the server has given to this attendee since the page's start. */
  latest(params: ModuleParams): readonly ListedPerson[] | undefined {
    return this.lists.get(this.keyOf(params));
  }

  /** On the way back from a person the list that was there shows at once; the new one follows. */
  resolve(transition: Transition): unknown {
    const params = transition.params() as ModuleParams;
    const shown = this.latest(params);
    if (!shown) return this.open(transition);
    this.ask(params).catch(() => undefined);
    return shown;
  }

  private open(transition: Transition): PromiseLike<unknown> {
    const params = transition.params() as ModuleParams;
    const known = this.getKnownPeople(params['appUrl']!, parseInt(params['id']!, 10));
    return this.ask(params, known && PATIENCE).then(
      (people) => people ?? known,
      (failure: IHttpResponse<unknown>) => {
        if (failure.status === 401) return this.askToSignIn(transition);
        const hasAnswered = failure.status > 0;
        const { name } = transition.from();
        if (hasAnswered && name && name !== this.routes.LOGIN) {
          // The screen before this one stays, and would not say why.
          this.failures.tell(failure);
          throw failure;
        }
        return hasAnswered ? undefined : known;
      },
    );
  }

  private ask(params: ModuleParams, timeout?: number) {
    const key = this.keyOf(params);
    return this.api
      .getPeopleModuleList(params['appUrl']!, params['id']!, timeout)
      .then(({ data }) => {
        // The sign-in page of a hotel's network answers, too.
        if (!Array.isArray(data)) return undefined;
        this.lists.set(key, data);
        return data;
      });
  }

  /** Who signs in or out may see others. */
  private keyOf({ appUrl, id }: ModuleParams): string {
    return [appUrl, id, this.token.getUsername()].join();
  }

  private getKnownPeople(app: string, id: number): readonly ListedPerson[] | undefined {
    const people = this.people.getListedPeople({ app, id });
    return people.length > 0 ? people : undefined;
  }

  private askToSignIn(transition: Transition): Promise<unknown> {
    const params = transition.params();
    const redirect = this.$state.href(transition.to(), params);
    const appUrl = params['appUrl'] as string;
    return this.$state.go(this.routes.LOGIN, { appUrl, redirect, isRefused: true });
  }
}

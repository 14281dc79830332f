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

/** Gives a module's screen the people that it opens with; nothing when they could not be had. */
@Injectable('$txPeopleModuleList')
export class PeopleModuleListService implements Resolver {
  private readonly $state = inject('$state');
  private readonly api = inject('txPeopleApiService');
  private readonly failures = inject('$txFailures');
  private readonly people = inject(PeopleService);
  private readonly routes = inject('LoginRoutes');

  resolve(transition: Transition): PromiseLike<unknown> {
    const { appUrl, id } = transition.params() as { appUrl: string; id: string };
    const known = this.getKnownPeople(appUrl, parseInt(id, 10));
    return this.api.getPeopleModuleList(appUrl, id, known && PATIENCE).then(
      // The sign-in page of a hotel's network answers, too.
      ({ data }) => (Array.isArray(data) ? data : known),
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

import type { IPromise } from 'angular';
import { inject, Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txMeetingsAccepted: MeetingsAcceptedService;
  }
}

@Injectable('$txMeetingsAccepted')
export class MeetingsAcceptedService {
  private readonly $http = inject('$http');
  private readonly $q = inject('$q');
  private readonly $state = inject('$state');
  private readonly api = inject('TarvixApi');

  /** The meetings that these people have accepted. */
  get(people: readonly number[]): IPromise<unknown> {
    if (people.length === 0) return this.$q.resolve([]);
    const app = this.$state.params['appUrl'] as string;
    return this.$http
      .get(this.api.url('apps/:app/meetings/accepted/', { app }), { params: { p: people } })
      .then(({ data }) => data);
  }
}

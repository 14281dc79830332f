import type { IHttpPromise } from 'angular';
import { inject, Injectable } from '@app/kit';
import { LIST_FIELDS } from '@app/data/people/people.models';
import type { ListedPerson } from './people-list/person-row';

declare module '@app/kit' {
  interface Services {
    txPeopleApiService: PeopleListApiService;
  }
}

@Injectable('txPeopleApiService')
export class PeopleListApiService {
  private readonly $http = inject('$http');
  private readonly api = inject('TarvixApi');

  /** The people of a module, chosen and ordered by the server; `timeout` in milliseconds. */
  getPeopleModuleList(
    app: string,
    module: number | string,
    timeout?: number,
  ): IHttpPromise<ListedPerson[]> {
    const path = this.api.url('apps/:app/modules/:module/people/peoples/', { app, module });
    return this.$http.get(`${path}?${LIST_FIELDS}`, { timeout });
  }
}

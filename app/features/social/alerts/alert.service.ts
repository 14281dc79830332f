import type { IPromise } from 'angular';
import { inject, Injectable } from '@app/kit';
import { isSamePerson } from '@app/data/people/people.models';
import { ProfileService } from '@app/features/account/profile';
import { Alert } from './alerts.models';

export const AlertReadToken = 'ALERTREAD';

type Named = Pick<Alert, 'app' | 'id'>;

/** Puts alerts away for whoever is signed in, and takes them out again. */
@Injectable()
export class AlertService {
  private readonly $http = inject('$http');
  private readonly api = inject('TarvixApi');
  private readonly profile = inject(ProfileService);
  private readonly token = inject('$txAuthToken');

  /** The alerts of the event on show, as they change. */
  readonly items$ = inject(Alert).cache.observer;

  archive(alert: Named): IPromise<unknown>;
  archive(app: string, id: number): IPromise<unknown>;
  archive(alert: Named | string, id?: number): IPromise<unknown> {
    return this.post('archive', alert, id);
  }

  unarchive(alert: Named): IPromise<unknown>;
  unarchive(app: string, id: number): IPromise<unknown>;
  unarchive(alert: Named | string, id?: number): IPromise<unknown> {
    return this.post('unarchive', alert, id);
  }

  /** Once the server has put an alert away or taken it out, the attendee's own record says so, too. */
  noteWhen(answer: IPromise<unknown>, { id }: Pick<Alert, 'id'>, archive: boolean): IPromise<void> {
    const asked = this.token.getPerson();
    return answer.then(() => {
      if (!isSamePerson(this.token.getPerson(), asked)) return;
      if (archive) this.profile.pushArchivedAlert(id);
      else this.profile.removeArchivedAlert(id);
    });
  }

  isFuture({ start }: Pick<Alert, 'start'>): boolean {
    return +start > Date.now();
  }

  isPast({ start }: Pick<Alert, 'start'>): boolean {
    return +start < Date.now();
  }

  private post(action: string, alert: Named | string, id?: number): IPromise<unknown> {
    const { app, id: number } = typeof alert === 'string' ? { app: alert, id } : alert;
    const url = this.api.url(`apps/:app/alerts/:id/${action}/`, { app, id: number });
    return this.$http.post(url, {}).then(({ data }) => data);
  }
}

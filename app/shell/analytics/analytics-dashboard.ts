/*
 * Fetches an event's analytics figures, with the given params as the query, and passes on the body
 * as the server sent it.
 */
import type { IPromise } from 'angular';
import { inject, Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txAnalyticsDashboard: AnalyticsDashboard;
  }
}

/** Reads the figures that the server keeps of an event. */
@Injectable('$txAnalyticsDashboard')
export class AnalyticsDashboard {
  private readonly $http = inject('$http');
  private readonly api = inject('TarvixApi');

  getResults(app: string, params: Record<string, unknown> = {}): IPromise<unknown> {
    const url = this.api.url('apps/:app/analytics/dashboard/', { app });
    // Callers get the data without the response around it. A failed request still rejects.
    return this.$http.get(url, { params }).then(({ data }) => data);
  }
}

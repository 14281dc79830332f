import type { IHttpResponse } from 'angular';
import { inject, Injectable, later } from '@app/kit';
import './failures.service';

declare module '@app/kit' {
  interface Services {
    $txErrorInterceptor: ErrorInterceptor;
  }
}

/**
 * Has the attendee told about refused and broken requests of both layers; each still fails for whoever sent it. A
 * request whose body holds `noToast: true` shows its failure itself.
 */
@Injectable('$txErrorInterceptor')
export class ErrorInterceptor {
  private readonly $q = inject('$q');
  private readonly failures = later('$txFailures');

  // The request service calls it as a plain function.
  readonly responseError = (response: IHttpResponse<{ non_field_errors?: unknown } | null>) => {
    if (response.data?.non_field_errors || !wantsNoToast(response)) {
      this.failures().tellOfAnswer(response);
    }
    return this.$q.reject(response);
  };
}

function wantsNoToast({ config }: IHttpResponse<unknown>): boolean {
  return (config?.data as { noToast?: unknown } | undefined)?.noToast === true;
}

import type { IHttpResponse } from 'angular';
import { inject, Injectable, later } from '@app/kit';
import { isApiUrl } from '@app/data/requests/addresses';
import '@app/data/requests/tarvix-api';
import { isPage } from '@app/shared/dialogs/error-parser';
import './failures.service';

declare module '@app/kit' {
  interface Services {
    $txErrorInterceptor: ErrorInterceptor;
  }
}

/**
 * Has the attendee told about refused and broken requests of both layers; each still fails for whoever sent it. A
 * request with `noToast: true`, in its configuration or its body, shows its failure itself.
 */
@Injectable('$txErrorInterceptor')
export class ErrorInterceptor {
  private readonly $q = inject('$q');
  private readonly api = inject('TarvixApi');
  private readonly failures = later('$txFailures');

  /** A network that wants a sign-in of its own first answers with its page, as if all were well. */
  readonly response = <T>(response: IHttpResponse<T>) => {
    const { config, data } = response;
    const isForeign = isPage(data) && isApiUrl(config.url, this.api.getApiUrl());
    return isForeign ? this.$q.reject({ ...response, data: null, status: -1 }) : response;
  };

  // The request service calls it as a plain function.
  readonly responseError = (response: IHttpResponse<{ non_field_errors?: unknown } | null>) => {
    this.failures().tellOfAnswer(response, wantsNoToast(response));
    return this.$q.reject(response);
  };
}

function wantsNoToast({ config }: IHttpResponse<unknown>): boolean {
  const { data, noToast } = config ?? {};
  return noToast ?? (data as { noToast?: unknown } | undefined)?.noToast === true;
}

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

  /** What was last asked for in vain: the page asks again by itself, and each failure would be told anew. */
  private readonly failing = new Set<string>();

  /** A network that wants a sign-in of its own first answers with its page, as if all were well. */
  readonly response = <T>(response: IHttpResponse<T>) => {
    const { config, data } = response;
    const isForeign = isPage(data) && isApiUrl(config.url, this.api.getApiUrl());
    if (!isForeign) this.failing.delete(config.url);
    return isForeign ? this.$q.reject({ ...response, data: null, status: -1 }) : response;
  };

  // The request service calls it as a plain function.
  readonly responseError = (response: IHttpResponse<{ non_field_errors?: unknown } | null>) => {
    const { method, url } = response.config ?? {};
    const isRepeated = method === 'GET' && this.failing.has(url);
    this.failures().tellOfAnswer(response, wantsNoToast(response), isRepeated);
    if (method === 'GET') this.failing.add(url);
    return this.$q.reject(response);
  };
}

function wantsNoToast({ config }: IHttpResponse<unknown>): boolean {
  const { data, noToast } = config ?? {};
  return noToast ?? (data as { noToast?: unknown } | undefined)?.noToast === true;
}

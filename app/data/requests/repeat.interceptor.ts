import type { IHttpResponse, IRequestConfig } from 'angular';
import { inject, Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txRepeatInterceptor: RepeatInterceptor;
  }
}

/** Two that ask at nearly the same time may well wait for one another. */
const HANGS = 5000;

/**
 * Browsers hold a request back, some for 20 s, while another one for the same address has no answer: to try again
 * would help nobody. Beside one that hangs it goes out under an address of its own.
 */
@Injectable('$txRepeatInterceptor')
export class RepeatInterceptor {
  private readonly $q = inject('$q');
  /** When the first of those without an answer was sent. */
  private readonly waiting = new Map<string, number>();

  readonly request = (config: IRequestConfig): IRequestConfig => {
    const { method, params, url } = config;
    if (method !== 'GET') return config;
    const now = Date.now();
    const sent = this.waiting.get(url) ?? now;
    this.waiting.set(url, sent);
    return now - sent < HANGS ? config : { ...config, params: { ...params, repeat: now } };
  };

  readonly response = <T>(response: IHttpResponse<T>): IHttpResponse<T> => {
    this.waiting.delete(response.config.url);
    return response;
  };

  readonly responseError = (response: Partial<IHttpResponse<unknown>>) => {
    if (response.config) this.waiting.delete(response.config.url);
    return this.$q.reject(response);
  };
}

import type { IHttpResponse, IRequestConfig } from 'angular';
import { inject, Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txHangingInterceptor: HangingInterceptor;
  }
}

/** For how long a request waits for an earlier one to the same address. After that, the earlier one counts as hanging. */
const HANGS = 5000;
/** How long a change may be on its way: whoever has tapped must be told in the end that no answer comes. */
export const LONGEST_WRITE = 30_000;
const LONGEST_UPLOAD = 300_000;
/** What is read may be large. Those that hang are given up at last: over HTTP/1.1 six of them would shut all others out. */
const LONGEST_READ = 120_000;

/**
 * Requests that never get an answer hold nobody up.
 *
 * Browsers hold a request back, some for 20 s, while a read of the same address has no answer: to read again, or to change
 * what lies there, would help nobody. Beside one that hangs it goes out under an address of its own.
 */
@Injectable('$txHangingInterceptor')
export class HangingInterceptor {
  private readonly $q = inject('$q');
  /** When the first of those without an answer was sent. */
  private readonly waiting = new Map<string, number>();

  readonly request = (config: IRequestConfig): IRequestConfig => {
    const { data, method, params, url } = config;
    const now = Date.now();
    const sent = this.waiting.get(url) ?? now;
    const isHeld = method !== 'POST' && now - sent >= HANGS;
    const free = isHeld ? { ...config, params: { ...params, repeat: now } } : config;
    const isRead = method === 'GET';
    if (isRead) this.waiting.set(url, sent);
    const longestWrite = data instanceof FormData ? LONGEST_UPLOAD : LONGEST_WRITE;
    return { timeout: isRead ? LONGEST_READ : longestWrite, ...free };
  };

  readonly response = <T>(response: IHttpResponse<T>): IHttpResponse<T> => {
    this.end(response.config);
    return response;
  };

  readonly responseError = (response: Partial<IHttpResponse<unknown>>) => {
    if (response.config) this.end(response.config);
    return this.$q.reject(response);
  };

  /** One that has overtaken another leaves that waiting. */
  private end({ method, params, url }: IRequestConfig): void {
    const hasOvertaken = !!(params as { repeat?: number } | undefined)?.repeat;
    if (method === 'GET' && !hasOvertaken) this.waiting.delete(url);
  }
}

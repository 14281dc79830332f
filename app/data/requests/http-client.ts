import { Injectable, inject } from '@angular/core';
import type { IPromise } from 'angular';
import { from, map, type Observable } from 'rxjs';
import { inject as olderInject, Injectable as OlderInjectable, PolyfillService } from '@app/kit';
import { readEarly } from './early';

/** Marks a body that goes out as a form. */
const FORM = 'application/x-www-form-urlencoded';

/**
 * Sends requests through AngularJS's request service, and so through all interceptors. Each call
 * sends once, whether or not anybody reads its stream, which gives the answer's body and ends.
 */
@Injectable({
  providedIn: 'root',
  useFactory: () => inject(PolyfillService).getByClass(HttpClient),
})
@OlderInjectable()
export class HttpClient {
  private readonly $http = olderInject('$http');
  private readonly $q = olderInject('$q');

  get<T>(url: string): Observable<T> {
    const ask = () => this.$http.get<T>(url).then(({ data }) => data);
    return body(readEarly(this.$q, url, ask).then((data) => ({ data })));
  }

  delete<T>(url: string): Observable<T> {
    return body(this.$http.delete<T>(url));
  }

  patch<T>(url: string, data: unknown): Observable<T> {
    return body(this.$http.patch<T>(url, data));
  }

  put<T>(url: string, data: unknown): Observable<T> {
    return body(this.$http.put<T>(url, data));
  }

  post<T>(url: string, data: unknown, headers?: Record<string, string>): Observable<T> {
    if (headers?.['Content-Type'] === FORM)
      return this.postForm(url, data as Record<string, string>);
    return body(this.$http.post<T>(url, data, { headers }));
  }

  private postForm<T>(url: string, fields: Record<string, string | Blob>): Observable<T> {
    const form = new FormData();
    for (const [name, value] of Object.entries(fields)) {
      if (typeof value === 'string') form.append(name, value);
      // The file's own name, also where it is no `File` but the like.
      else form.append(name, value, (value as Partial<File>).name);
    }
    // The browser writes the content type itself, with the form's boundary.
    const config = {
      headers: { 'Content-Type': undefined },
      transformRequest: (data: unknown) => data,
    };
    return body(this.$http.post<T>(url, form, config));
  }
}

function body<T>(answer: IPromise<{ data: T }>): Observable<T> {
  // Asked for at once: the request is under way, and a failure that nobody reads is no error.
  answer.catch(() => undefined);
  return from(answer).pipe(map(({ data }) => data));
}

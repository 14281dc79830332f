import type { IHttpResponse } from 'angular';
import { inject, Injectable, later } from '@app/kit';
import { errorText } from '@app/shared/dialogs/error-parser';

declare module '@app/kit' {
  interface Services {
    $txErrorInterceptor: ErrorInterceptor;
  }
}

interface Refusal {
  /** What is wrong with the request as a whole; the screen that sent it shows what concerns a field. */
  non_field_errors?: unknown;
}

const FIELDS = 'Please check all of your fields are correct and try again.';
const SERVER = 'There was a problem completing that request. Please contact a member of support';
const toasts: Record<number, string | undefined> = { 400: FIELDS, 422: FIELDS, 500: SERVER };

/**
 * Tells the attendee about failed requests of both layers, once for each; the request still fails for
 * whoever sent it. A request whose body holds `noToast: true` shows its failure itself.
 */
@Injectable('$txErrorInterceptor')
export class ErrorInterceptor {
  private readonly $q = inject('$q');
  private readonly dialogs = later('$txDialog');
  private readonly toasts = later('$txToast');
  private readonly $translate = later('$translate');
  /** Requests that waited for one new login all fail with its one answer. */
  private readonly told = new WeakSet<object>();

  // The request service calls it as a plain function.
  readonly responseError = (response: IHttpResponse<Refusal | null>) => {
    if (!this.told.has(response)) this.tell(response);
    this.told.add(response);
    return this.$q.reject(response);
  };

  private tell(response: IHttpResponse<Refusal | null>): void {
    const errors = response.data?.non_field_errors;
    const toast = toasts[response.status];
    if (errors) this.showDialog(response.status, errors);
    else if (toast && !wantsNoToast(response)) void this.toasts().error(toast);
  }

  private showDialog(status: number, errors: unknown): void {
    if (status >= 500 && status < 600) {
      void this.dialogs().error(errors);
      return;
    }
    const text = errorText(Array.isArray(errors) ? errors[0] : errors);
    const asksToVerify = status === 400 && text.includes('validated');
    void this.dialogs().ok(
      asksToVerify
        ? {
            title: 'Email Verification',
            content: `${text}This email may have gone into your spam folder.`,
          }
        : { title: this.$translate().instant('ERROR_ALERT_TITLE'), content: text },
    );
  }
}

function wantsNoToast({ config }: IHttpResponse<unknown>): boolean {
  return (config?.data as { noToast?: unknown } | undefined)?.noToast === true;
}

import type { IHttpResponse } from 'angular';
import '@app/data/identity/auth-token.service';
import { loggable } from '@app/data/requests/request-line';
import { Injectable, later } from '@app/kit';
import { errorText } from '@app/shared/dialogs/error-parser';

declare module '@app/kit' {
  interface Services {
    $txFailures: FailuresService;
  }
}

type Answer = IHttpResponse<{ detail?: unknown; non_field_errors?: unknown } | null>;

const FIELDS = 'Please check all of your fields are correct and try again.';
const SERVER = 'There was a problem completing that request. Please contact a member of support';
const toasts: Record<number, string | undefined> = { 400: FIELDS, 422: FIELDS, 500: SERVER };

/** Tells the attendee that a request has failed: once, whoever notices it first. */
@Injectable('$txFailures')
export class FailuresService {
  private readonly $translate = later('$translate');
  private readonly dialogs = later('$txDialog');
  private readonly toasts = later('$txToast');
  private readonly login = later('$txAuthToken');
  /** Requests that waited for one new login all fail with its one answer. */
  private readonly told = new WeakSet<object>();
  /** Some requests fail with the answer's body alone. */
  private readonly answers = new WeakMap<object, Answer>();

  /**
   * For whoever sends what the attendee has tapped, in place of a message of their own. What a screen asks for by
   * itself fails without it: the screen says so.
   */
  tell(failure: unknown): void {
    const answer = (this.answers.get(failure as object) ?? failure) as Partial<Answer> | undefined;
    if (answer?.xhrStatus === 'abort' || this.hasOpenedLogin(answer)) return;
    // No answer, but an error: it may be a fault of the page's own, and the toast does not say so.
    if (failure instanceof Error) console.error(loggable(failure));
    // Somebody who is still signed in could not have their login renewed just now.
    const isLost = !answer?.status || answer.status < 0 || answer.status === 401;
    this.once(answer, () =>
      this.showToast(
        isLost ? this.$translate().instant('ERROR_APP_FAILED_TO_LOAD_B') : textOf(answer as Answer),
      ),
    );
  }

  /** For the request service, and for what goes out without a tap: only what concerns every request. */
  tellOfAnswer(answer: Answer, wantsNoToast: boolean, isRepeated = false): void {
    if (answer.data && typeof answer.data === 'object') this.answers.set(answer.data, answer);
    if (isRepeated) return;
    const errors = answer.data?.non_field_errors;
    if (errors) this.once(answer, () => this.showDialog(answer.status, errors));
    else if (toasts[answer.status] && !wantsNoToast)
      this.once(answer, () => this.showToast(textOf(answer)));
  }

  /** A login screen that has opened by itself says enough. */
  private hasOpenedLogin({ config, status }: Partial<Answer> = {}): boolean {
    return (status === 401 || !!config?.renews) && !this.login().isAuthenticated();
  }

  private once(answer: object | undefined, show: () => void): void {
    if (answer && this.told.has(answer)) return;
    if (answer) this.told.add(answer);
    show();
  }

  private showToast(text: string): void {
    void this.toasts().error(text);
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

/** A refusal may say why: a session is full, a link is too old, somebody else took the time. */
function textOf({ status, data }: Answer): string {
  const isRefusal = status === 400 || status === 409 || status === 422;
  const detail = isRefusal ? data?.detail : undefined;
  return typeof detail === 'string' && detail ? detail : (toasts[status] ?? SERVER);
}

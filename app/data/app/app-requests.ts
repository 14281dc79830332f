import type { IHttpResponse, IPromise, IRequestShortcutConfig as Config } from 'angular';
import { inject, Injectable } from '@app/kit';
import '../identity/request-marks';
import type { AppImageRecord } from './app.models';

/** Where a picture is sent, and the form fields that go with it. */
export interface UploadAddress {
  url: string;
  fields: Record<string, string>;
}

/** What an event says about an e-mail address. */
export interface EmailAccess {
  can_login: boolean;
  can_register: boolean;
  valid_email: boolean;
}

export type AppCalls = Pick<AppRequests, keyof AppRequests>;

/** The calls that need no event. */
type WithoutApp = 'confirmEmailVerification' | 'updatePassword' | 'verifyForgotPassword';

/** The same calls on an event's record, without their first argument. */
export type AppMethods = {
  [K in Exclude<keyof AppCalls, WithoutApp>]: AppCalls[K] extends (
    app: string,
    ...rest: infer A
  ) => infer R
    ? (...args: A) => R
    : never;
};

/** Requests about an event; `app` is its URL name. A failed one rejects with the answer's body, unless noted. */
@Injectable()
export class AppRequests {
  private readonly $http = inject('$http');
  private readonly $q = inject('$q');
  private readonly api = inject('TarvixApi');

  /** Rejects with the whole answer. */
  getPresenterToken = (app: string) =>
    this.get<{ token: string }>('apps/:app/get-presenter-token/', { app }).then(
      ({ data }) => data.token,
    );

  sendEmailVerification = (app: string, email: string) =>
    this.post('apps/:app/send-email-verification/', { app }, { email }).then(body, failedBody);

  confirmEmailVerification = (token: string) =>
    this.get('users/verify-email/:token/', { token }, { noToast: true }).then(body, failedBody);

  sendPasswordReset = (app: string, email: string) =>
    this.post('users/forgot-password/', {}, { email, app }).then(body, failedBody);

  updatePassword = (uid: string, new_password: string, token: string) =>
    this.post('users/update-password/', {}, { uid, new_password, token }).then(body, failedBody);

  verifyForgotPassword = (token: string) =>
    this.post('users/forgot-password/verify/', {}, { token }).then(body, failedBody);

  /** Rejects with the whole answer. */
  uploadAWSImageToGallery = (app: string, url: string, name: string): IPromise<AppImageRecord> => {
    if (!app || !url || !name) return this.$q.reject(new Error('Missing parameters!'));
    return this.post<{ app_image: AppImageRecord }>(
      'apps/:app/images/from-temp-url/',
      { app },
      { url, name, app },
    ).then(({ data }) => data.app_image);
  };

  /** Rejects with the whole answer. */
  fetchAWSSignature = (app: string, filename: string) =>
    this.post<UploadAddress>('apps/:app/get-upload-url/', { app }, { filename }).then(body);

  checkPasscode = (app: string, passcode: string): IPromise<string> => {
    if (!app) throw new Error('Missing url_name!');
    if (!passcode) throw new Error('You must supply a passcode');
    return this.post<{ verified?: boolean; passcode: string } | null>(
      'apps/:app/verify-passcode/',
      { app },
      { passcode },
      { noToast: true },
    ).then(
      ({ data }) =>
        data?.verified === true ? data.passcode : this.$q.reject({ detail: 'Incorrect passcode' }),
      failedBody,
    );
  };

  register = (
    app: string,
    email: string,
    password: string,
    first_name: string,
    last_name: string,
  ) =>
    this.post(
      'apps/:app/users/basic-registration/',
      { app },
      { email: email.toLowerCase(), password, first_name, last_name },
      { noToast: true },
    ).then(body, failedBody);

  /** Rejects with the whole answer. */
  login = (app: string, email: string, password: string, g_recaptcha_response?: string) =>
    this.post('apps/:app/login/', { app }, { email, password, g_recaptcha_response }).then(body);

  /** Rejects with the whole answer. */
  checkEmailAccess = (app: string, email: string) =>
    this.post<EmailAccess>('apps/:app/check-email/', { app }, { email }).then(body);

  getUrl = (app: string): string => this.api.getFrontendUrl() + app;

  private get<T>(path: string, values: object, config?: Config): IPromise<IHttpResponse<T>> {
    return this.send(values, path, (url) => this.$http.get<T>(url, config));
  }

  private post<T>(
    path: string,
    values: object,
    data: object,
    config?: Config,
  ): IPromise<IHttpResponse<T>> {
    return this.send(values, path, (url) => this.$http.post<T>(url, data, config));
  }

  private send<T>(
    values: object,
    path: string,
    request: (url: string) => IPromise<T>,
  ): IPromise<T> {
    try {
      return request(this.api.url(path, { ...values }));
    } catch (error) {
      return this.$q.reject(error);
    }
  }
}

/** The calls as operations of an event's record. */
export function appMethods(): AppMethods & ThisType<{ url_name: string }> {
  const calls = inject(AppRequests) as unknown as Record<string, (...args: unknown[]) => unknown>;
  const own = (name: string) =>
    function (this: { url_name: string }, ...args: unknown[]) {
      return calls[name]!(this.url_name, ...args);
    };
  const names: (keyof AppMethods)[] = [
    'getPresenterToken',
    'sendEmailVerification',
    'sendPasswordReset',
    'uploadAWSImageToGallery',
    'fetchAWSSignature',
    'checkPasscode',
    'register',
    'login',
    'checkEmailAccess',
    'getUrl',
  ];
  return Object.fromEntries(names.map((name) => [name, own(name)])) as unknown as AppMethods;
}

function body<T>(answer: IHttpResponse<T>): T {
  return answer.data;
}

/** Screens read the server's field errors from what a call rejects with; without any it is the whole answer. */
function failedBody(answer: { data?: unknown }): never {
  throw answer?.data && typeof answer.data === 'object' ? answer.data : answer;
}

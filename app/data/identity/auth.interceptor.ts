import type { IHttpResponse, IPromise, IRequestConfig } from 'angular';
import { Configurable, inject, Injectable, later } from '@app/kit';
import { authorization } from '../environment/constants';
import { isApiUrl } from '../requests/addresses';
import { requestLine } from '../requests/request-line';
import './request-marks';

declare module '@app/kit' {
  interface Services {
    $txAuthInterceptor: AuthInterceptor;
    $txAuthInterceptorProvider: AuthInterceptorProvider;
    csrfInterceptor: CsrfInterceptor;
  }
}

@Configurable('$txAuthInterceptor')
export class AuthInterceptorProvider {
  private readonly $httpProvider = inject('$httpProvider');
  private createCallback: () => () => void = () => () => undefined;

  /** Puts the three interceptors into the request service; a later one sees a failure first. */
  setup(): void {
    this.$httpProvider.interceptors.push(
      '$txAuthExpiryInterceptor',
      '$txAuthInterceptor',
      'csrfInterceptor',
    );
    Object.assign(this.$httpProvider.defaults, {
      withCredentials: true,
      xsrfCookieName: CSRF_COOKIE,
      xsrfHeaderName: 'X-CSRFToken',
    });
  }

  /** `create` may use `later()`; what it returns runs when the server no longer renews a login. */
  onFailure(create: () => () => void): void {
    this.createCallback = create;
  }

  $get(): AuthInterceptor {
    return new AuthInterceptor(this.createCallback());
  }
}

/** Sends the login with each request to the API. */
export class AuthInterceptor {
  private readonly $q = inject('$q');
  private readonly $log = inject('$log');
  private readonly $http = later('$http');
  private readonly api = inject('TarvixApi');
  private readonly token = inject('$txAuthToken');
  private readonly expiry = inject('$txAuthExpiryInterceptor');

  constructor(private readonly onFailure: () => void) {}

  request = (config: IRequestConfig): IRequestConfig => {
    const token = this.token.getToken();
    if (token && !config.noAuth && isApiUrl(config.url, this.api.getApiUrl())) {
      config.headers = { ...config.headers, Authorization: authorization(token) };
    }
    return config;
  };

  /** A refused login is renewed and the request sent again, once. */
  responseError = <T>(answer: IHttpResponse<T>): IPromise<IHttpResponse<T>> => {
    const refuse = () => this.$q.reject(answer) as IPromise<IHttpResponse<T>>;
    const { status, config } = answer;
    if (config?.renews) {
      // Requests that waited fail with this same answer: only the first one finds the record.
      const isCurrent = this.token.getData() === config.renews;
      if (isCurrent && (status === 401 || status === 403)) {
        this.token.clear();
        this.onFailure();
      }
      return refuse();
    }
    if (status !== 401 || config.isResend || !this.token.isAuthenticated()) return refuse();
    return this.expiry
      .refresh()
      .then(() => {
        this.$log.info('Retrying after 401', requestLine(answer));
        return this.$http()<T>({ ...config, isResend: true });
      })
      .catch(refuse);
  };
}

const CSRF_COOKIE = 'csrftoken';

/** The API may live on another origin, where the request service's own copy is not sent. */
@Injectable('csrfInterceptor')
export class CsrfInterceptor {
  request = (config: IRequestConfig): IRequestConfig => {
    const token = readCookie(CSRF_COOKIE);
    if (token) config.headers = { ...config.headers, 'x-csrftoken': token };
    return config;
  };
}

function readCookie(name: string): string | undefined {
  const entry = document.cookie.split('; ').find((cookie) => cookie.startsWith(`${name}=`));
  return entry && decodeURIComponent(entry.slice(name.length + 1));
}

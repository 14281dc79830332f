import type { IHttpResponse, IPromise, IRequestConfig } from 'angular';
import { inject, Injectable, later } from '@app/kit';
import { isLogin } from '../environment/constants';
import { isApiUrl } from '../requests/addresses';
import type { LoginRecord } from './login-record';
import './request-marks';

declare module '@app/kit' {
  interface Services {
    $txAuthExpiryInterceptor: AuthExpiryInterceptor;
  }
}

/** How long requests wait for a new login: a server that does not renew one may still take the old one. */
const PATIENCE = 3000;
/** A request that hangs must not hold up all others for good. */
const LONGEST_RENEWAL = 10_000;

/** Renews the login before it ends. All who need that at the same time wait for one refresh. */
@Injectable('$txAuthExpiryInterceptor')
export class AuthExpiryInterceptor {
  private readonly $q = inject('$q');
  private readonly $http = later('$http');
  private readonly api = inject('TarvixApi');
  private readonly token = inject('$txAuthToken');
  private path = '';
  private refreshing?: IPromise<void>;
  /** Of the refresh, not of each request: a start sends some after one another. */
  private late?: IPromise<void>;

  /** Each event has its own refresh path, relative to the API. */
  setRequestUrl(path: string): void {
    this.path = path;
  }

  getRequestUrl(): string | undefined {
    return this.path ? this.api.getApiUrl() + this.path : undefined;
  }

  request = (config: IRequestConfig): IRequestConfig | IPromise<IRequestConfig> => {
    const waits =
      !config.renews &&
      !!this.getRequestUrl() &&
      isApiUrl(config.url, this.api.getApiUrl()) &&
      this.token.isExpired();
    if (!waits) return config;
    return this.$q.race([this.refresh(), this.late!]).then(() => config);
  };

  refresh(): IPromise<void> {
    if (!this.refreshing) {
      this.late = this.$q((resolve) => void setTimeout(resolve, PATIENCE));
      this.refreshing = this.renew().finally(() => (this.refreshing = undefined));
    }
    return this.refreshing;
  }

  private renew(): IPromise<void> {
    const url = this.getRequestUrl();
    const record = this.token.getData();
    if (!url || !record) return this.$q.reject(new Error('There is no login to renew.'));
    return this.$http()
      .post<LoginRecord>(
        url,
        { refresh_token: record.refresh_token },
        { renews: record, timeout: LONGEST_RENEWAL },
      )
      .then((answer) => this.keep(answer, record));
  }

  private keep(answer: IHttpResponse<LoginRecord>, renewed: LoginRecord): IPromise<void> | void {
    if (!isLogin(answer.data)) return this.$q.reject({ ...answer, status: -1 });
    if (this.token.getData() === renewed) {
      this.token.setData(this.token.parseIATOffset({ ...answer.data, user: renewed.user }));
    } else if (this.token.getUserID() !== renewed.user.id) {
      // Signed out or somebody else meanwhile: what waits must not go out under another name.
      return this.$q.reject({ ...answer, status: -1, xhrStatus: 'abort' });
    }
  }
}

import { Configurable } from '@app/kit';
import { apiPath } from './addresses';

declare module '@app/kit' {
  interface Services {
    TarvixApi: TarvixApi;
    TarvixApiProvider: TarvixApiProvider;
  }
}

export type TarvixApi = Pick<TarvixApiProvider, 'getApiUrl' | 'getFrontendUrl' | 'url'>;

/** Where the backend and this page live. */
@Configurable('TarvixApi')
export class TarvixApiProvider {
  private apiUrl = '';
  private frontendUrl = '';

  /** Ends with "/": every path is appended to it. */
  setApiUrl(url: string): void {
    this.apiUrl = url;
  }

  setFrontendUrl(url: string): void {
    this.frontendUrl = url;
  }

  getApiUrl(): string {
    return this.apiUrl;
  }

  /** A request's address: `api.url('apps/:app/sessions/', { app })`. */
  url(path: string, values: Record<string, unknown> = {}): string {
    return this.apiUrl + apiPath(path, values);
  }

  getFrontendUrl(): string {
    return this.frontendUrl;
  }

  $get(): TarvixApi {
    return this;
  }
}

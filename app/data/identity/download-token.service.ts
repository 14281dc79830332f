import { firstValueFrom } from 'rxjs';
import { angular, constant, inject, Injectable, onRun, outsidePage } from '@app/kit';
import { LastingRequest } from '../loading/lasting-request';
import { HttpClient } from '../requests/http-client';

declare module '@app/kit' {
  interface Services {
    $txDownloadToken: DownloadTokenService;
    DOWNLOAD_TOKEN_INTERVAL: number;
  }
}

export const DOWNLOAD_TOKEN_INTERVAL = constant('DOWNLOAD_TOKEN_INTERVAL', 6 * 60 * 60 * 1000);

/** Links to the API that open outside of this page cannot carry the login: they carry this token. */
@Injectable('$txDownloadToken')
export class DownloadTokenService {
  private readonly http = inject(HttpClient);
  private readonly api = inject('TarvixApi');
  private readonly login = inject('$txAuthToken');
  private record?: { token: string; expires: Date };

  getToken(): string | undefined {
    return this.record?.token;
  }

  getExpiry(): Date | undefined {
    return this.record?.expires;
  }

  clear(): void {
    this.record = undefined;
  }

  async refresh(): Promise<void> {
    const user = this.login.getUserID();
    if (!this.login.isAuthenticated()) return this.clear();
    const url = this.api.url('users/get-download-token/');
    const answer = await firstValueFrom(this.http.get<{ token: string; expires: string }>(url));
    // The answer belongs to whoever asked, who may have left.
    if (this.login.getUserID() !== user) return;
    this.record = { token: answer.token, expires: new Date(answer.expires) };
  }
}

export const downloadingModule = angular.module('tarvix.shared.downloading', []);

onRun(downloadingModule, () => {
  const download = inject('$txDownloadToken');
  const login = inject('$txAuthToken');
  // A failed refresh keeps the token.
  const request = new LastingRequest(() => download.refresh());
  const refresh = () => void request.send();
  let hasSkipped = false;

  outsidePage(() => setInterval(refresh, DOWNLOAD_TOKEN_INTERVAL));
  inject('$rootScope').$watch(
    () => login.getToken(),
    () => {
      // An expired login is renewed first, which changes it and leads here again.
      if (!hasSkipped && !download.getToken() && login.isExpired()) hasSkipped = true;
      else refresh();
    },
  );
});

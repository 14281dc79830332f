import { switchMap, type Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import { AuthService } from '@app/data/identity/auth.service';
import type { LoginRecord } from '@app/data/identity/login-record';
import { HttpClient } from '@app/data/requests/http-client';

/** Exchanges an identity provider's token for a login. */
@Injectable()
export class SsoAuthService {
  private readonly api = inject('TarvixApi');
  private readonly auth = inject(AuthService);
  private readonly http = inject(HttpClient);

  validate(token: string): Observable<LoginRecord> {
    return this.http
      .post<LoginRecord>(this.api.url('auth/exchange-token/'), { token })
      .pipe(switchMap((record) => this.auth.setToken(record)));
  }
}

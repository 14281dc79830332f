import { of, type Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import type { LoginRecord } from './login-record';

/** The login record for callers that work with streams. */
@Injectable()
export class AuthService {
  private readonly token = inject('$txAuthToken');

  /** Stores the record as it is, its end on the server's clock. */
  setToken(record: LoginRecord): Observable<LoginRecord> {
    this.token.setData(record);
    return of(record);
  }

  clearToken(): Observable<void> {
    this.token.clear();
    return of(undefined);
  }

  getToken(): Observable<LoginRecord | undefined> {
    return of(this.token.getData());
  }
}

import { map, type Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import { HttpClient } from '@app/data/requests/http-client';
import { listOf } from '@app/data/requests/list-of';

/** A way to sign in that the organisers offer besides the password. */
export interface IdentityProvider {
  label: string;
  login_url: string;
  /** The button's background. */
  logo_image: string | null;
  /** When set, the button shows no text. */
  image: string | null;
}

@Injectable()
export class IdentityProvidersService {
  private readonly api = inject('TarvixApi');
  private readonly http = inject(HttpClient);

  fetch(app: string): Observable<IdentityProvider[]> {
    const path = this.api.url('apps/:app/identity-providers/', { app });
    return this.http.get(path).pipe(map(listOf<IdentityProvider>));
  }
}

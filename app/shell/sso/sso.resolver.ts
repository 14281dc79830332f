import { firstValueFrom } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import { SIGN_ON_TOKEN } from '@app/data/environment/constants';
import { AuthService } from '@app/data/identity/auth.service';
import { SsoAuthService } from './sso-auth.service';
import { UrlParams } from './url-params';

const ATTEMPTS = 3;
const PAUSE = 500;

/** Signs in with the token that an identity provider put into the event's address. */
@Injectable()
export class SsoResolver {
  private readonly auth = inject(AuthService);
  private readonly params = inject(UrlParams);
  private readonly signOn = inject(SsoAuthService);

  /** Ends when the address carries no token any more, signed in or not. */
  async resolve(): Promise<void> {
    console.log('SsoResolver:start');
    const token = this.params.get(SIGN_ON_TOKEN);
    if (token) await this.exchange(token);
    console.log('SsoResolver:end');
  }

  private async exchange(token: string): Promise<void> {
    for (let attempt = 1; attempt <= ATTEMPTS; attempt++) {
      try {
        await firstValueFrom(this.auth.clearToken());
        await firstValueFrom(this.signOn.validate(token));
        break;
      } catch (error) {
        const { status } = error as { status?: number };
        if (attempt === ATTEMPTS) console.error('The sign-on token was refused.', status);
        else await new Promise((resolve) => setTimeout(resolve, PAUSE));
      }
    }
    this.params.clear(SIGN_ON_TOKEN);
  }
}

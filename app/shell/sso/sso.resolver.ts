import type { TargetState, Transition } from '@uirouter/angularjs';
import { firstValueFrom } from 'rxjs';
import { inject, Injectable, later } from '@app/kit';
import { isNative } from '@app/data/device/native';
import { SIGN_ON_TOKEN } from '@app/data/environment/constants';
import { afterFirstScreen } from '@app/data/loading/first-screen';
import { inTime, wait } from '@app/data/loading/wait';
import { AuthService } from '@app/data/identity/auth.service';
import type { Resolver } from '../routing/resolver';
import { SsoAuthService } from './sso-auth.service';
import { UrlParams } from './url-params';

const ATTEMPTS = 3;
const PAUSE = 500;
const LONGEST_EXCHANGE = 10_000;

/** Signs in with the token that an identity provider put into the event's address. */
@Injectable()
export class SsoResolver {
  private readonly $state = later('$state');
  private readonly auth = inject(AuthService);
  private readonly dialogs = later('$txDialog');
  private readonly params = inject(UrlParams);
  private readonly signOn = inject(SsoAuthService);
  private readonly token = inject('$txAuthToken');

  /** Ends when the address carries no token any more, signed in or not. */
  async resolve(): Promise<void> {
    console.log('SsoResolver:start');
    const token = this.params.get(SIGN_ON_TOKEN);
    if (token && !(await this.exchange(token))) void this.tryAgain(token);
    this.params.clear(SIGN_ON_TOKEN);
    console.log('SsoResolver:end');
  }

  /** The event has opened without a login meanwhile: it starts anew with one. */
  private async tryAgain(token: string): Promise<void> {
    await afterFirstScreen();
    while (await this.dialogs().offerRetry()) {
      if (!(await this.exchange(token))) continue;
      void this.$state().reload();
      return;
    }
  }

  /** Gives whether nothing is left to try. */
  private async exchange(token: string): Promise<boolean> {
    // Anybody can send a link that opens the phone's app: it must not sign its reader out, or in as its sender.
    if (isNative() && this.token.isAuthenticated()) return true;
    for (let attempt = 1; attempt <= ATTEMPTS; attempt++) {
      try {
        await firstValueFrom(this.auth.clearToken());
        return !!(await inTime(firstValueFrom(this.signOn.validate(token)), LONGEST_EXCHANGE));
      } catch (error) {
        const { status = 0 } = error as { status?: number };
        if (attempt < ATTEMPTS) await wait(PAUSE);
        else if (status <= 0) return false;
        else console.error('The sign-on token was refused.', status);
      }
    }
    return true;
  }
}

/** Only the start of an event takes a token from the address: a link that brings one to the event on show starts it anew. */
@Injectable()
export class SsoRestart implements Resolver<TargetState | undefined> {
  private readonly params = inject(UrlParams);

  resolve(transition: Transition): TargetState | undefined {
    const isLink = transition.options().source === 'url';
    if (!isLink || !this.params.get(SIGN_ON_TOKEN)) return undefined;
    const { stateService } = transition.router;
    return stateService.target(transition.to(), transition.params(), { reload: true });
  }
}

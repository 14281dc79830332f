import { firstValueFrom, from, type Observable } from 'rxjs';
import { inject, Injectable, intoPage } from '@app/kit';
import { native } from '@app/data/device/native';
import { safeUrl } from '@app/data/requests/addresses';
import { keepPlace } from './sign-on-place';
import { SsoAuthService } from './sso-auth.service';

/** The options of the provider's window. */
export const BrowserParams = 'location=no,closebuttoncaption=Cancel';

/** Opens an identity provider's page and signs in with what it hands back. */
@Injectable()
export class SsoService {
  private readonly signOn = inject(SsoAuthService);

  /** Gives one empty value when the window has closed, signed in or not. */
  open(url: string): Observable<void> {
    return from(this.visit(url));
  }

  private async visit(url: string): Promise<void> {
    const browser = native().cordova?.InAppBrowser;
    if (!browser) {
      // In a web page the provider takes this page's place, and sends its token with the way back.
      keepPlace();
      if (safeUrl(url)) window.open(url, '_self');
      return;
    }
    const shown = browser.open(url, '_blank', BrowserParams);
    const token = await new Promise<string | null>((resolve) => {
      let found: string | null = null;
      shown.addEventListener('loadstop', ({ url: address = '' }) => {
        if (!address.includes('/sso-complete')) return;
        found = new URL(address).searchParams.get('token');
        shown.close();
      });
      shown.addEventListener(
        'exit',
        intoPage(() => resolve(found)),
      );
    });
    if (token) await firstValueFrom(this.signOn.validate(token));
  }
}

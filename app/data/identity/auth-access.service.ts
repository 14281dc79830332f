import { inject, Injectable } from '@app/kit';
import type { AppRecord } from '../app/app.models';

declare module '@app/kit' {
  interface Services {
    $txAuthAccess: AuthAccessService;
  }
}

type Rules = Pick<AppRecord, 'privacy' | 'toggle_passcode' | 'email_validation' | 'url_name'>;

/** What still stands between an attendee and an event. */
@Injectable('$txAuthAccess')
export class AuthAccessService {
  private readonly token = inject('$txAuthToken');
  private readonly passcode = inject('$txPasscodeToken');

  isLoginRequired(app: Rules | undefined): boolean {
    return !!app && app.privacy !== 'public' && !this.token.isAuthenticated();
  }

  isPasscodeRequired(app: Rules | undefined): boolean {
    return !!app?.toggle_passcode && !this.passcode.getPasscode(app.url_name);
  }

  isEmailValidationRequired(app: Rules | undefined): boolean {
    return !!app?.email_validation && this.token.getUser()?.valid_email === false;
  }
}

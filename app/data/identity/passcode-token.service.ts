import { constant, inject, Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txPasscodeToken: PasscodeTokenService;
    PASSCODE_TOKEN: string;
  }
}

export const PASSCODE_TOKEN = constant('PASSCODE_TOKEN', 'passcode');

/** Remembers that an event's passcode was accepted; the passcode itself is never stored. */
@Injectable('$txPasscodeToken')
export class PasscodeTokenService {
  private readonly storage = inject('$txTokenStorage');

  setPasscode(appUrl: string, accepted: boolean): this {
    this.storage.put(key(appUrl), accepted);
    return this;
  }

  getPasscode(appUrl: string): true | undefined {
    return this.storage.get<boolean>(key(appUrl)) || undefined;
  }

  clear(appUrl: string): void {
    this.storage.clear(key(appUrl));
  }
}

function key(appUrl: string): string {
  return `${PASSCODE_TOKEN}-${appUrl}`;
}

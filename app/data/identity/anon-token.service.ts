import { v4 as uuid } from 'uuid';
import { constant, inject, Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txAnonToken: AnonTokenService;
    ANON_TOKEN: string;
  }
}

export const ANON_TOKEN = constant('ANON_TOKEN', 'anon-token');

/** Names a visitor who is not signed in, for questions and polls. It stays for good. */
@Injectable('$txAnonToken')
export class AnonTokenService {
  private readonly storage = inject('$txTokenStorage');

  getToken(): string | undefined {
    return this.storage.getText(ANON_TOKEN);
  }

  setToken(token: string): this {
    this.storage.put(ANON_TOKEN, token);
    return this;
  }

  generate(): string {
    const token = uuid();
    this.setToken(token);
    return token;
  }
}

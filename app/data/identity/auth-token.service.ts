import { constant, inject, Injectable } from '@app/kit';
import * as constants from '../environment/constants';
import { forgetAnswers } from '../loading/throttle';
import type { Person, PersonRecord } from '../people/people.models';
import '../storage/storage.service';
import { loginDeleted$, personSet$, type LoginRecord, type LoginUser } from './login-record';

declare module '@app/kit' {
  interface Services {
    $txAuthToken: AuthTokenService;
    AUTH_TOKEN: string;
    AUTH_EXPIRY_SECONDS_WINDOW: number;
  }
}

export const AUTH_TOKEN = constant('AUTH_TOKEN', constants.AUTH_TOKEN);
export const AUTH_EXPIRY_SECONDS_WINDOW = constant(
  'AUTH_EXPIRY_SECONDS_WINDOW',
  constants.AUTH_EXPIRY_SECONDS_WINDOW,
);

/** Where the device keeps the signed-in user's own records. */
const OWN_PEOPLE = 'own-people';

/** A record does not tell whose login it is: its `user` may be a number, or missing. */
interface OwnPeople {
  /** The user name. */
  user: string;
  /** By event. */
  people: Record<string, PersonRecord>;
}

/** Who is signed in. Every reader answers nothing while nobody is. */
@Injectable('$txAuthToken')
export class AuthTokenService {
  private readonly storage = inject('$txTokenStorage');
  private person?: Person;
  /** The user whose record that is. */
  private owner?: string;

  /** The same object until the stored record changes. */
  getData(): LoginRecord | undefined {
    const record = this.storage.get<LoginRecord>(AUTH_TOKEN);
    return constants.isLogin(record) ? record : undefined;
  }

  setData(record: LoginRecord): this {
    if (record.user?.username !== this.getUsername()) {
      // One user may follow another without a sign-out between them.
      if (this.isAuthenticated()) this.clear();
      forgetAnswers();
    }
    this.storage.put(AUTH_TOKEN, record);
    return this;
  }

  /** Moves the record's end onto this device's clock, which may differ from the server's. */
  parseIATOffset<T extends Pick<LoginRecord, 'iat' | 'exp'>>(record: T): T {
    record.exp -= record.iat - now();
    return record;
  }

  getToken(): string | undefined {
    return this.getData()?.token;
  }

  getExpiry(): number | undefined {
    return this.getData()?.exp;
  }

  getExpiryRefreshToken(): string | undefined {
    return this.getData()?.refresh_token;
  }

  getUser(): LoginUser | undefined {
    return this.getData()?.user;
  }

  getUserID(): number | undefined {
    return this.getUser()?.id;
  }

  getUsername(): string | undefined {
    return this.getUser()?.username;
  }

  /** Also true for an expired record: the next request renews it. */
  isAuthenticated(): boolean {
    return !!this.getData();
  }

  isExpired(): boolean {
    const record = this.getData();
    return !!record && now() >= record.exp - AUTH_EXPIRY_SECONDS_WINDOW;
  }

  clear(): void {
    forgetAnswers();
    this.storage.clear(AUTH_TOKEN).clear(OWN_PEOPLE);
    this.person = undefined;
    loginDeleted$.next();
  }

  /**
   * The signed-in user's own person record of the event on show. The device keeps it: whoever changes the record sets it
   * again.
   */
  setPerson(person: Person | undefined): this {
    const user = this.getUsername();
    this.person = person;
    this.owner = user;
    if (person && user) {
      this.storage.put(OWN_PEOPLE, { user, people: { ...this.getOwn(), [person.app]: person } });
      personSet$.next();
    }
    return this;
  }

  getPerson(): Person | undefined {
    // Another tab may have signed somebody else in.
    return this.owner === this.getUsername() ? this.person : undefined;
  }

  /** The user's record of any event, as last known on this device. */
  getKeptPerson(app: string): PersonRecord | undefined {
    return this.getOwn()?.[app];
  }

  private getOwn(): OwnPeople['people'] | undefined {
    const own = this.storage.get<Partial<OwnPeople>>(OWN_PEOPLE);
    return own?.user === this.getUsername() ? own?.people : undefined;
  }
}

function now(): number {
  return Date.now() / 1000;
}

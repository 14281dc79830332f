import { Subject } from 'rxjs';

/** What the server answers to a login, a refresh or a sign-on exchange; kept whole on the device. */
export interface LoginRecord {
  token: string;
  /** Seconds since the epoch. On the device's clock when a login or refresh gave it. */
  exp: number;
  /** Seconds since the epoch, on the server's clock. */
  iat: number;
  refresh_token: string;
  user: LoginUser;
}

export interface LoginUser {
  id: number;
  username: string;
  /** The user's e-mail address is verified. */
  valid_email: boolean;
}

/** Tells at once that the login record was deleted. A plain stream: both component layers need it. */
export const loginDeleted$ = new Subject<void>();

/** Tells at once that the signed-in user's person record of an event has come, or changed. */
export const personSet$ = new Subject<void>();

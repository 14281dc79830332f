/*
 * Keeps the demo's accounts in memory, with the tokens, one-time links and mails given out for
 * them. Signing in checks the password and makes a grant; later calls look a token up, test its
 * state and end time, and find the account again by username. Grants and links hold that username
 * and no account object, so they still work after `reset` swaps the list, as long as the name is
 * in it. The list starts empty and `reset` fills it.
 */
import { randomUUID } from 'node:crypto';
import type { Account } from './event-data';
import { badRequest, notFound, Refusal, unauthorized } from './refusal';

const HOUR = 3600;

/** What signing in answers. Times are seconds. */
export interface Login {
  token: string;
  refresh_token: string;
  iat: number;
  exp: number;
  user: { id: number; username: string; valid_email: boolean };
}

export interface Mail {
  to: string;
  subject: string;
  /** A path of the page. */
  link: string;
}

/** Set by the controls: an expired sign-in can be refreshed, a refused one cannot. */
export type TokenState = 'valid' | 'expired' | 'refused';

/** What a link may be used for, once. */
type Purpose = 'sign-on' | 'verify' | 'reset';

interface Grant {
  username: string;
  state: TokenState;
  exp: number;
}

/** Who may sign in, and what was given out for it. A reset keeps everybody signed in. */
export class Identity {
  readonly mails: Mail[] = [];
  private accounts: Account[] = [];
  private readonly tokens = new Map<string, Grant>();
  private readonly refreshTokens = new Map<string, Grant>();
  private readonly downloadTokens = new Map<string, Grant>();
  private readonly links = new Map<string, { purpose: Purpose; username: string }>();
  /** Who registers is let in before the mailed link was opened. */
  private readonly registered = new Set<Account>();

  constructor(private readonly print: (text: string) => void) {}

  /**
   * The array is taken over, not copied: `register` pushes onto the caller's own array until
   * `forget` puts a new one in its place.
   */
  reset(accounts: Account[]): void {
    this.accounts = accounts;
    this.registered.clear();
    // Only the state is restored. An access token past its `exp` stays useless.
    for (const grant of [...this.tokens.values(), ...this.refreshTokens.values()]) {
      grant.state = 'valid';
    }
  }

  byEmail(email: string): Account | undefined {
    return this.accounts.find((account) => account.email === email.toLowerCase());
  }

  byName(username: string): Account | undefined {
    return this.accounts.find((account) => account.username === username);
  }

  login(email: string, password: string): Login {
    const account = this.byEmail(email);
    // An unknown address gives undefined here, which differs from the typed password, so both
    // mistakes get the same answer.
    if (account?.password !== password) {
      throw new Refusal(400, { non_field_errors: ['The e-mail address or password is wrong.'] });
    }
    if (!account.valid_email && !this.registered.has(account)) {
      throw new Refusal(400, { non_field_errors: ['Email not validated.'] });
    }
    return this.grant(account);
  }

  register(email: string, password: string, valid_email: boolean): Account {
    if (this.byEmail(email)) throw new Refusal(422, { email: ['taken'] });
    const id = Math.max(...this.accounts.map((account) => account.id)) + 1;
    const name = email.split('@')[0].toLowerCase();
    const username = this.byName(name) ? `${name}-${id}` : name;
    const account = { id, username, email: email.toLowerCase(), password, valid_email };
    this.accounts.push(account);
    this.registered.add(account);
    return account;
  }

  forget(account: Account): void {
    this.accounts = this.accounts.filter((other) => other !== account);
  }

  /** Whose token this is; nobody's when it is unknown or past its time. */
  owner(token: string): Account | undefined {
    return this.holder(this.tokens.get(token));
  }

  /**
   * Download tokens have a map of their own, so they do not pass as a sign-in, nor the other way
   * round. `setState` leaves them alone.
   */
  downloader(token: string): Account | undefined {
    return this.holder(this.downloadTokens.get(token));
  }

  refresh(refreshToken: string): Login {
    const account = this.holder(this.refreshTokens.get(refreshToken));
    if (!account) throw unauthorized();
    // Handing the same refresh token on overwrites its entry, so the client can go on using it.
    return this.grant(account, refreshToken);
  }

  downloadToken({ username }: Account): { token: string; expires: string } {
    const token = randomUUID();
    const exp = now() + HOUR;
    this.downloadTokens.set(token, { username, state: 'valid', exp });
    return { token, expires: new Date(exp * 1000).toISOString() };
  }

  setState(username: string, state: TokenState): void {
    if (!this.byName(username)) throw notFound();
    for (const grant of this.tokens.values()) if (grant.username === username) grant.state = state;
    for (const grant of this.refreshTokens.values()) {
      // "expired" stops the access tokens but leaves refreshing possible; "refused" stops both.
      if (grant.username === username) grant.state = state === 'refused' ? state : 'valid';
    }
  }

  /** A text that stands for the account once. */
  link(purpose: Purpose, { username }: Account): string {
    const token = randomUUID();
    this.links.set(token, { purpose, username });
    return token;
  }

  follow(purpose: Purpose, token: string): Account {
    const link = this.links.get(token);
    // A wrong purpose fails before the delete, so a "reset" token tried as "sign-on" can still be
    // used for its reset.
    const account = link?.purpose === purpose && this.byName(link.username);
    if (!account) throw badRequest('Link expired');
    this.links.delete(token);
    return account;
  }

  exchange(token: string): Login {
    return this.grant(this.follow('sign-on', token));
  }

  mail(mail: Mail): void {
    this.mails.push(mail);
    this.print(`Mail to ${mail.to}: ${mail.subject}: ${mail.link}`);
  }

  private grant(account: Account, refresh_token: string = randomUUID()): Login {
    const { id, username, valid_email } = account;
    const token = randomUUID();
    const iat = now();
    const exp = iat + HOUR;
    this.tokens.set(token, { username, state: 'valid', exp });
    // A refresh token has no end in time: its state or a missing account stops it.
    this.refreshTokens.set(refresh_token, { username, state: 'valid', exp: Infinity });
    return { token, refresh_token, iat, exp, user: { id, username, valid_email } };
  }

  private holder(grant: Grant | undefined): Account | undefined {
    // The end second itself is already too late: with `iat` 1000 and `exp` 4600, the token works
    // at 4599 and not at 4600.
    if (grant?.state !== 'valid' || grant.exp <= now()) return undefined;
    return this.byName(grant.username);
  }
}

const now = () => Math.floor(Date.now() / 1000);

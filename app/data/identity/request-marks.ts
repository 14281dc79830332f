import type { LoginRecord } from './login-record';

/** What our interceptors read from a request's configuration. */
declare module 'angular' {
  interface IRequestShortcutConfig {
    /** Sent without the login. */
    noAuth?: boolean;
    /** Its screen tells of all that may come of it. */
    noToast?: boolean;
    /** Marks the request that renews this login record. */
    renews?: LoginRecord;
    /** Sent a second time, after a refused login was renewed. */
    isResend?: boolean;
  }
}

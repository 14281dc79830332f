/** What the app shares with the script that stands in the page itself (app/early.ts): it imports nothing. */

export const SETTINGS_FILE = '/assets/data/appConfig.json';
/** Where the device keeps what that file last held. */
export const LAST_SETTINGS = 'tx-settings';
/** The build's list of all screens' scripts. */
export const SCRIPTS_FILE = '/scripts.json';
/** Ends with "/": every path of the API is appended to it. */
export const API_URL = '/api/';
export const GENERAL_BUNDLE = 'bootstrap/:app/general/';
export const AUTHORIZED_BUNDLE = 'bootstrap/:app/authorized/';

export const AUTH_TOKEN = 'tx-token';
/** A token that ends this soon counts as expired: a request on its way must not outlive it. */
export const AUTH_EXPIRY_SECONDS_WINDOW = 30;
/** The parameter with which an identity provider sends an attendee back. */
export const SIGN_ON_TOKEN = 'sso_token';
/** What the device holds may be anything, and any network may answer in the server's place. */
export const isLogin = <T extends { token: string }>(record: T | undefined): record is T =>
  typeof record?.token === 'string';
export const authorization = (token: string) => `Token ${token}`;

/** In which texts are asked for until an event's language is known. */
export const FIRST_LANGUAGE = 'en-gb';
export const languageKey = (app: string) => `language-${app}`;

/** The database with the device's copy of each event, and the one table in it. */
export const CACHE_NAME = 'tarvix';
export const deviceCopy = (app: string) => `device/${app}`;

/** "/failed-to-load/demo" stands in the address of an event that did not open. */
export const NO_APP_PATH = 'failed-to-load';

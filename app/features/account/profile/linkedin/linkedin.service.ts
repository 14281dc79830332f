import { Injectable, intoPage } from '@app/kit';

/** What LinkedIn tells of somebody. */
export interface LinkedInProfile {
  firstName: string;
  lastName: string;
  summary?: string;
  positions?: {
    values?: { isCurrent: boolean; title: string; company: { name: string } }[];
  };
}

/** The part of LinkedIn's script that is used. */
interface Sdk {
  User: { authorize(callback: () => void): void; isAuthorized(): boolean };
  Event: { on(sdk: Sdk, event: 'auth', callback: () => void): void };
  API: { Raw(path: string): Call };
}

interface Call {
  result(callback: (profile: LinkedInProfile) => void): Call;
  error(callback: (reason: unknown) => void): Call;
}

declare global {
  var IN: Sdk | undefined;
  var onLinkedInApiLoad: (() => void) | undefined;
}

const FIELDS = [
  'id',
  'first-name',
  'last-name',
  'summary',
  'positions',
  'picture-url',
  'site-standard-profile-request',
  'public-profile-url',
];
/** How long the script may take to tell of a sign-in after its window has closed. */
const AFTER_WINDOW = 3000;
const LONGEST_SIGN_IN = 120_000;

/** The one place that speaks to LinkedIn's script. */
@Injectable('LinkedIn')
export class LinkedInService {
  private sdk?: Sdk;
  private apiKey?: string;

  initialise(apiKey: string): void {
    if (apiKey === this.apiKey) return;
    this.apiKey = apiKey;
    globalThis.onLinkedInApiLoad = () => (this.sdk = globalThis.IN);
    const script = document.createElement('script');
    // The script reads its settings from its own element.
    script.textContent = [
      `api_key: ${apiKey}`,
      'authorize: true',
      'lang: en-US',
      'onLoad: onLinkedInApiLoad',
      'scope: r_basicprofile',
    ].join('\n');
    script.src = CONFIG.LINKEDIN_SDK_URL;
    script.onerror = () => (this.apiKey = undefined);
    document.body.append(script);
  }

  /** Asks the attendee to sign in there when needed. */
  async getProfile(): Promise<LinkedInProfile> {
    const { sdk } = this;
    if (!sdk) throw new Error('LinkedIn has not loaded yet.');
    if (!sdk.User.isAuthorized()) await signIn(sdk);
    return new Promise((resolve, reject) => {
      sdk.API.Raw(`/people/~:(${FIELDS.join()})`)
        .result(intoPage((profile) => profile && resolve(profile)))
        .error(intoPage(reject));
    });
  }
}

function signIn(sdk: Sdk): Promise<void> {
  return new Promise((resolve, reject) => {
    // The script says nothing when its window is closed without a sign-in.
    const giveUp = () => reject(new Error('Nobody has signed in to LinkedIn.'));
    addEventListener('focus', () => setTimeout(giveUp, AFTER_WINDOW), { once: true });
    setTimeout(giveUp, LONGEST_SIGN_IN);
    sdk.Event.on(sdk, 'auth', intoPage(resolve));
    sdk.User.authorize(() => undefined);
  });
}

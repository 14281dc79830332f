import { API_URL } from './constants';

/** The deployment's settings: fixed when the page is built, then overlaid by /assets/data/appConfig.json. */
export interface Config {
  /** The backend's base address; ends with "/". */
  API_URL: string;
  /** The realtime service's key; without it no event opens. */
  ABLY_KEY: string;
  /** Laid over the options that the realtime connection is opened with. */
  ABLY_OPTIONS: Record<string, unknown>;
  /**
   * The measurement id of the analytics service; empty: nothing is told. Switch its own measuring of
   * "page changes based on browser history" off, for the page tells each screen itself.
   */
  GaKey: string;
  VERSION: string;
  PRODUCTION: boolean;
  /** A script for the first Google map that shows, and its key; it is loaded only when both are set. */
  GOOGLE_MAP_URL: string;
  GOOGLE_API_KEY: string;
  /** The platform's own web site, whose pages below the first one are screens of this app. */
  TARVIX_URL: string;
  /** The host of short links to events. */
  TXEVENTAPP_URL: string;
  /** The host of video meetings. */
  MEETING_URL: string;
  /** LinkedIn's script for web pages; without it no profile is imported from there. */
  LINKEDIN_SDK_URL: string;
  /** Twitter's script for timelines; without it a link leads to the account. */
  TWITTER_WIDGETS_URL: string;
  /** Where organisers' public calendars are shown. */
  GOOGLE_CALENDAR_URL: string;
  /** The push service's apps of the builds for all events: the platform's own, and the partner's. */
  CONTAINER_ONESIGNAL_ID: string;
  BELLWYN_ONESIGNAL_ID: string;
  /** The one site whose windows may preview a theme in this page. */
  THEME_PREVIEW_ORIGIN: string;
}

export const environment: Config = {
  API_URL,
  ABLY_KEY: '',
  ABLY_OPTIONS: {},
  GaKey: '',
  VERSION: '1.0.0',
  PRODUCTION: true,
  GOOGLE_MAP_URL: '',
  GOOGLE_API_KEY: '',
  TARVIX_URL: 'tarvix.example',
  TXEVENTAPP_URL: 'txevent.example',
  MEETING_URL: 'meet.tarvix.example',
  LINKEDIN_SDK_URL: '',
  TWITTER_WIDGETS_URL: 'https://platform.twitter.com/widgets.js',
  GOOGLE_CALENDAR_URL: 'https://calendar.google.com',
  CONTAINER_ONESIGNAL_ID: '',
  BELLWYN_ONESIGNAL_ID: '',
  THEME_PREVIEW_ORIGIN: '',
};

declare global {
  var CONFIG: Config;
  var VERSION: string;
  /** The event that a web page opens first, when its own address names none. */
  var APP: string | undefined;
}

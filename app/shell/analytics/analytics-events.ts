/** What is told of an attendee. */
export const GoogleAnalyticEventType = {
  Click: 'CLICK',
  View: 'VIEW',
  EnterLoggedInUser: 'ENTER_LOGGEDIN_USER',
  Logout: 'LOGOUT',
} as const;

export type AnalyticsEvent = (typeof GoogleAnalyticEventType)[keyof typeof GoogleAnalyticEventType];

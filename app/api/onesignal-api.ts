/*
 * Builds the client class for notifications and players, each with a create, a list and a read
 * call. Creating takes a body first; reading needs an id, so `onesignalPlayersRead(7)` requests
 * `/onesignal/players/7/`.
 */
import { createClient } from './client';

/** The backend's records of the push service. */
export const OnesignalApi = /* @__PURE__ */ createClient({
  onesignalNotificationsCreate: 'POST /onesignal/notifications/ data',
  onesignalNotificationsList: 'GET /onesignal/notifications/',
  onesignalNotificationsRead: 'GET /onesignal/notifications/{notification_id}/',
  onesignalPlayersCreate: 'POST /onesignal/players/ data',
  onesignalPlayersList: 'GET /onesignal/players/',
  onesignalPlayersRead: 'GET /onesignal/players/{player_id}/',
});
export type OnesignalApi = InstanceType<typeof OnesignalApi>;

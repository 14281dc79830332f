import { inject } from '@app/kit';
import './meetings-notifications.service';
import type { Meeting } from './meetings.models';
import { MeetingsRoutes } from './meetings.routes';

/** Where this device keeps the ids of the meetings that the attendee was told of. */
const TOLD = 'meetings_notification';

/** Says on every screen that somebody wants to meet the attendee, once for each meeting. */
export function announcePendingMeetings(): void {
  const $state = inject('$state');
  const banner = inject('$txNotificationsBanner');
  const meetings = inject('$txMeetingsNotifications');
  const storage = inject('$txTokenStorage');
  let shown = '';

  const getUntold = (pending: readonly Meeting[]) => {
    const told = storage.get<number[]>(TOLD) ?? [];
    return { told, untold: pending.map(({ id }) => id).filter((id) => !told.includes(id)) };
  };
  /** Notes the meetings that wait when the message is closed: after signing out, there are none. */
  const remember = () => {
    const { told, untold } = getUntold(meetings.getPendingMeetings());
    if (untold.length > 0) storage.put(TOLD, [...told, ...untold]);
  };

  inject('$rootScope').$watch(
    () => meetings.getPendingMeetings(),
    (pending) => {
      const isDue = getUntold(pending).untold.length > 0;
      // One message stands for all meetings.
      if (isDue !== banner.isDismissed(shown)) return;
      if (isDue) {
        const open = () => void $state.go(MeetingsRoutes.MEETINGS);
        shown = banner.show('not valid', open, remember);
      } else banner.dismiss(shown);
    },
  );
}

import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    MeetingsRoutes: typeof MeetingsRoutes;
  }
}

export const MeetingsRoutes = constant('MeetingsRoutes', {
  MEETINGS: 'app.meetings',
  /** Its `personId` is who shall be invited. The steps of scheduling are not built yet. */
  MEETINGS_SCHEDULE_PEOPLE: 'app.meetings',
});

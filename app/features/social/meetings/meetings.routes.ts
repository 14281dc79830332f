import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    MeetingsRoutes: typeof MeetingsRoutes;
  }
}

export const MeetingsRoutes = constant('MeetingsRoutes', {
  MEETINGS: 'app.meetings',
  MEETINGS_MANAGE: 'app.meetings.manage',
  MEETINGS_MANAGE_DETAIL: 'app.meetings.detail',
  /** `revisionId` is what shall be changed: it stays in the address of all steps. */
  MEETINGS_SCHEDULE: 'app.meetings.schedule',
  /** `personId` is who shall be invited. */
  MEETINGS_SCHEDULE_PEOPLE: 'app.meetings.schedule.people',
  MEETINGS_SCHEDULE_DATE: 'app.meetings.schedule.date',
  MEETINGS_SCHEDULE_LOCATION: 'app.meetings.schedule.location',
  MEETINGS_SCHEDULE_MESSAGE: 'app.meetings.schedule.message',
  MEETINGS_SCHEDULE_SUMMARY: 'app.meetings.schedule.summary',
} as const);

export const meetingsStates: Ng1StateDeclaration[] = [
  {
    name: MeetingsRoutes.MEETINGS,
    url: '/meetings',
    component: 'txMeetings',
    redirectTo: MeetingsRoutes.MEETINGS_MANAGE,
    lazyLoad: () => import('./screens'),
    data: { userOnly: true },
  },
  { name: MeetingsRoutes.MEETINGS_MANAGE, url: '/manage', component: 'txMeetingsManage' },
  {
    name: MeetingsRoutes.MEETINGS_MANAGE_DETAIL,
    url: '/detail/:meetingId',
    component: 'txMeetingsManageDetail',
    resolve: {
      meetingId: ['$transition$', (to: Transition) => to.params()['meetingId'] as string],
    },
  },
  {
    name: MeetingsRoutes.MEETINGS_SCHEDULE,
    url: '/schedule?revisionId',
    component: 'txMeetingsSchedule',
    redirectTo: MeetingsRoutes.MEETINGS_SCHEDULE_PEOPLE,
  },
  {
    name: MeetingsRoutes.MEETINGS_SCHEDULE_PEOPLE,
    url: '/people?personId',
    component: 'txMeetingsSchedulePeople',
  },
  {
    name: MeetingsRoutes.MEETINGS_SCHEDULE_DATE,
    url: '/date',
    component: 'txMeetingsScheduleDate',
  },
  {
    name: MeetingsRoutes.MEETINGS_SCHEDULE_LOCATION,
    url: '/location',
    component: 'txMeetingsScheduleLocation',
  },
  {
    name: MeetingsRoutes.MEETINGS_SCHEDULE_MESSAGE,
    url: '/message',
    component: 'txMeetingsScheduleMessage',
  },
  {
    name: MeetingsRoutes.MEETINGS_SCHEDULE_SUMMARY,
    url: '/summary',
    component: 'txMeetingsScheduleSummary',
  },
];

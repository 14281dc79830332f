import { angular, configure, inject, onRun } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import { $txMeetings, $txMeetingsLocations, $txMeetingsRevisions } from './meetings.models';
import { meetingsStates } from './meetings.routes';
import { announcePendingMeetings } from './pending-notice';

export const meetingsModule = angular.module('tarvix.components.meetings', ['ui.router']);

configure(meetingsModule, () => {
  inject('$txBootstrapperProvider')
    .auth($txMeetings, $txMeetingsLocations, $txMeetingsRevisions)
    .frame($txMeetings, $txMeetingsRevisions);
  registerStates(meetingsStates);
});

onRun(meetingsModule, announcePendingMeetings);

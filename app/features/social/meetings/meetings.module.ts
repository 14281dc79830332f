import { angular, configure, inject } from '@app/kit';
import { $txMeetings, $txMeetingsLocations, $txMeetingsRevisions } from './meetings.models';

export const meetingsModule = angular.module('tarvix.components.meetings', []);

configure(meetingsModule, () =>
  inject('$txBootstrapperProvider').auth($txMeetings, $txMeetingsLocations, $txMeetingsRevisions),
);

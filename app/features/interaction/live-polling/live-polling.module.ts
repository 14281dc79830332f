import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import { LivePollGroup, LivePollingModule } from './live-polling.models';
import { livePollingStates } from './live-polling.routes';

export const livePollingModule = angular.module('tarvix.components.livepolling.shared', [
  'ui.router',
]);

configure(livePollingModule, () => {
  inject('$txBootstrapperProvider').query(LivePollGroup).module(LivePollingModule, 'livepolling');
  registerStates(livePollingStates);
});

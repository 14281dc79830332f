import { angular, configure, inject } from '@app/kit';
import { LivePollGroup, LivePollingModule } from './live-polling.models';

export const livePollingModule = angular.module('tarvix.components.livepolling.shared', []);

configure(livePollingModule, () =>
  inject('$txBootstrapperProvider').query(LivePollGroup).module(LivePollingModule, 'livepolling'),
);

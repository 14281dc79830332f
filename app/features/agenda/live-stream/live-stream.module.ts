import { angular, configure } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import { liveStreamStates } from './live-stream.routes';

export const liveStreamModule = angular.module('liveStream:ng1', ['ui.router']);

configure(liveStreamModule, () => registerStates(liveStreamStates));

import { angular, configure } from '@app/kit';
import { isNative } from '@app/data/device/native';
import { registerStates } from '../routing/register-states';
import { containerStates } from './container.routes';

/** The phone build that serves all events. */
export const containerModule = angular.module('tarvix.components.container', []);

configure(containerModule, () => {
  // On the web this address belongs to an event that may be named so.
  if (isNative()) registerStates(containerStates);
});

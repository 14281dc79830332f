import { angular, configure, inject } from '@app/kit';
import { registerStates } from '../routing/register-states';
import { $txPortalModule } from './portal.models';
import { portalStates } from './portal.routes';
import './portal.service';

/** A list of other events, which the attendee enters from here. */
export const portalModule = angular.module('tarvix.components.portal', []);

configure(portalModule, () => {
  inject('$txBootstrapperProvider').module($txPortalModule, 'portal');
  registerStates(portalStates);
});

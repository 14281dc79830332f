import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import './infobooths-fetcher.service';
import { $txInfobooth, $txInfoboothModule } from './infobooths.models';
import { infoboothsStates } from './infobooths.routes';

export const infoboothsModule = angular.module('tarvix.components.infobooth', ['ui.router']);

configure(infoboothsModule, () => {
  inject('$txBootstrapperProvider').query($txInfobooth).module($txInfoboothModule, 'infobooth');
  registerStates(infoboothsStates);
});

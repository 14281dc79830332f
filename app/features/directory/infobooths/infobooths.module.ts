import { angular, configure, inject } from '@app/kit';
import './infobooths-fetcher.service';
import { $txInfobooth, $txInfoboothModule } from './infobooths.models';

export const infoboothsModule = angular.module('tarvix.components.infobooth', []);

configure(infoboothsModule, () =>
  inject('$txBootstrapperProvider').query($txInfobooth).module($txInfoboothModule, 'infobooth'),
);

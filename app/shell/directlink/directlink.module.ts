import { angular, configure, inject } from '@app/kit';
import { $txDirectlinkModule } from './directlink.models';

/** An entry of the menu that runs actions and has no screen: `tx-open-module` runs them. */
export const DirectlinkModule = angular.module('tarvix.components.directlink', []);

configure(DirectlinkModule, () => {
  inject('$txBootstrapperProvider').module($txDirectlinkModule, 'directlink');
});

import { angular, configure, inject } from '@app/kit';
import { $txDirectlinkModule } from './directlink.models';

/** An entry of the menu that runs actions and has no screen: `tx-open-module` runs them. */
export const directlinkModule = angular.module('tarvix.components.directlink', []);

configure(directlinkModule, () => {
  inject('$txBootstrapperProvider').module($txDirectlinkModule, 'directlink');
});

import { angular, configure, inject } from '@app/kit';
import { registerStates } from '../routing/register-states';
import { $txHtmlModule } from './html.models';
import { htmlStates } from './html.routes';

/** A page that the organiser wrote. */
export const htmlModule = angular.module('tarvix.components.html-ng1', []);

configure(htmlModule, () => {
  inject('$txBootstrapperProvider').module($txHtmlModule, 'html');
  registerStates(htmlStates);
});

import { angular, configure } from '@app/kit';
import { registerStates } from '../routing/register-states';
import './iframe.models';
import { iframeStates } from './iframe.routes';

/** Another site's page inside the app's frame. */
export const iframeModule = angular.module('tarvix.components.iframe', []);

configure(iframeModule, () => registerStates(iframeStates));

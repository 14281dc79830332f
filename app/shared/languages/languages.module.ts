/*
 * Registers the language screen's states on a module that brings i18nModule, and so its watch on
 * the event's language, along.
 */
import { angular, configure } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import { i18nModule } from './i18n.module';
import './languages.models';
import { languagesStates } from './languages.routes';

export const languagesModule = angular.module('tarvix.components.languages', [i18nModule.name]);

configure(languagesModule, () => registerStates(languagesStates));

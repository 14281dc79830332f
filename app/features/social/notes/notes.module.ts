import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import { $txNote } from './notes.models';
import { notesStates } from './notes.routes';

export const notesModule = angular.module('tarvix.components.notes', ['ui.router']);

configure(notesModule, () => {
  inject('$txBootstrapperProvider').auth($txNote);
  registerStates(notesStates);
});

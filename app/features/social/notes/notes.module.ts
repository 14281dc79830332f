import { angular, configure, inject } from '@app/kit';
import { $txNote } from './notes.models';

export const notesModule = angular.module('tarvix.components.notes', []);

configure(notesModule, () => inject('$txBootstrapperProvider').auth($txNote));

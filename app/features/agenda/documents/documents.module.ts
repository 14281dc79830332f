import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import './documents-fetcher.service';
import { $txDocument, $txDocumentsModule } from './documents.models';
import { documentsStates } from './documents.routes';

export const documentsModule = angular.module('tarvix.components.documents', ['ui.router']);

configure(documentsModule, () => {
  inject('$txBootstrapperProvider').query($txDocument).module($txDocumentsModule, 'document');
  registerStates(documentsStates);
});

import { angular, configure, inject } from '@app/kit';
import './documents-fetcher.service';
import { $txDocument, $txDocumentsModule } from './documents.models';
import { documentsStates } from './documents.routes';

export const documentsModule = angular.module('tarvix.components.documents', ['ui.router']);

configure(documentsModule, () => {
  inject('$txBootstrapperProvider').query($txDocument).module($txDocumentsModule, 'document');
  const states = inject('$stateProvider');
  for (const state of documentsStates) states.state(state);
});

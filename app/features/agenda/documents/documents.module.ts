import angular from 'angular';
import { configure, inject } from '@app/kit';
import './documents-fetcher.service';
import { $txDocument, $txDocumentsModule } from './documents.models';

export const documentsModule = angular.module('tarvix.components.documents', []);

configure(documentsModule, () =>
  inject('$txBootstrapperProvider').query($txDocument).module($txDocumentsModule, 'document'),
);

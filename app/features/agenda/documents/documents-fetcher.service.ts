import { inject, Injectable } from '@app/kit';
import { $txDocument, $txDocumentsModule } from './documents.models';

declare module '@app/kit' {
  interface Services {
    $txDocumentService: DocumentsFetcherService;
  }
}

@Injectable('$txDocumentService')
export class DocumentsFetcherService {
  private readonly resources = inject('$txResourceService');

  readonly fetchDocuments = this.resources.curryQueryResourceFetcher(inject($txDocument));
  readonly fetchDocumentsModule = this.resources.curryModuleResourceFetcher(
    inject($txDocumentsModule),
  );
}

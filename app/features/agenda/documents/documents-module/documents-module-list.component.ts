import { Component, inject, lifetime } from '@app/kit';
import '@app/shared/ordering/list-order-filter.service';
import '../document-cards/document-cards.component';
import '../documents-api.service';
import { $txDocument, type ListedDocument } from '../documents.models';
import { DocumentsService } from '../documents.service';
import type { DocumentsModuleComponent } from './documents-module.component';
import template from './documents-module-list.component.html';

/** A module's documents as the server lists them; until it answers, and when it does not, those at hand. */
@Component({
  selector: 'txDocumentsModuleList',
  require: { txDocumentsModule: '^^txDocumentsModule' },
  template,
})
export class DocumentsModuleListComponent {
  txDocumentsModule!: DocumentsModuleComponent;
  search = '';
  documents: readonly ListedDocument[] = [];
  loading = true;
  hasFailed = false;

  private readonly api = inject('documentsApiService');
  private readonly cache = inject($txDocument).cache;
  private readonly life = lifetime();
  private readonly order = inject('$txListOrderFilter');
  private readonly service = inject(DocumentsService);
  private isListed = false;
  private version?: number;

  $onInit(): void {
    const { txDocumentsModule: frame } = this;
    this.life.follow(
      this.api.getDocuments(frame.getAppUrl(), frame.getModuleId()),
      (documents) => {
        this.documents = documents;
        this.isListed = true;
        this.loading = false;
      },
      () => {
        this.hasFailed = true;
        this.loading = false;
      },
    );
  }

  $doCheck(): void {
    if (this.isListed || this.version === this.cache._v) return;
    this.version = this.cache._v;
    this.documents = this.getDocumentsFromCache();
  }

  getDocumentsFromCache(): ListedDocument[] {
    const settings = this.txDocumentsModule.getModule()!;
    const documents = this.service.getDocumentsForModule(settings);
    return this.order.order(documents, settings.document_ordering);
  }

  isReady(): boolean {
    return !this.loading || this.documents.length > 0;
  }

  /** Neither the server nor the device has a list. */
  isMissing(): boolean {
    return this.hasFailed && this.documents.length === 0;
  }
}

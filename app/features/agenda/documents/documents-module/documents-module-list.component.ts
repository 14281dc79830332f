import { firstValueFrom } from 'rxjs';
import { Component, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import '@app/shared/ordering/list-order-filter.service';
import '@app/shared/records/records-notice.component';
import '../document-cards/document-cards.component';
import '../documents-api.service';
import type { ListedDocument } from '../documents.models';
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

  private readonly api = inject('documentsApiService');
  private readonly order = inject('$txListOrderFilter');
  private readonly service = inject(DocumentsService);
  private listed?: readonly ListedDocument[];

  readonly records = records({
    lists: {
      documents: async (app) => {
        const module = this.txDocumentsModule.getModuleId();
        this.listed = await firstValueFrom(this.api.getDocuments(app, module));
      },
    },
  });

  get documents(): readonly ListedDocument[] {
    return this.listed ?? this.getDocumentsFromCache();
  }

  getDocumentsFromCache(): readonly ListedDocument[] {
    const settings = this.txDocumentsModule.getModule()!;
    const documents = this.service.getDocumentsForModule(settings);
    return this.order.order(documents, settings.document_ordering);
  }

  isReady(): boolean {
    return this.records.lists.documents === 'loaded' || this.documents.length > 0;
  }
}

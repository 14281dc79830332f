import { firstValueFrom } from 'rxjs';
import { Component, derived, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import '@app/shared/ordering/list-order-filter.service';
import { searchedList } from '@app/shared/search/searched-list';
import '@app/shared/search/searched-list.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../document-cards/document-cards.component';
import '../documents-api.service';
import type { ListedDocument } from '../documents.models';
import { documentsIn, DocumentsService } from '../documents.service';
import type { DocumentsModuleComponent } from './documents-module.component';

/** A module's documents as the server lists them; until it answers, and when it does not, those at hand. */
@Component({
  selector: 'txDocumentsModuleList',
  require: { txApp: '^^txApp', txDocumentsModule: '^^txDocumentsModule' },
  template: `
    <tx-searched-list
      list="$ctrl.list"
      of="$ctrl.records"
      name="documents"
      empty="DOCUMENTS_NO_RESULTS"
      nothing-found="DOCUMENTS_NO_RESULTS"
    >
      <tx-documents-list-beta documents="$ctrl.list.found()"></tx-documents-list-beta>
    </tx-searched-list>
  `,
})
export class DocumentsModuleListComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  txDocumentsModule!: DocumentsModuleComponent;

  private readonly api = inject('documentsApiService');
  private readonly languages = inject('i18nService');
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
  /** The documents in the attendee's language. */
  private readonly readable = derived(
    () => [this.languages.getLanguage(this.txApp.getUrlName()), this.documents],
    documentsIn,
  );
  readonly list = searchedList(
    () => this.readable(),
    ({ name }) => [name],
  );

  get documents(): readonly ListedDocument[] {
    return this.listed ?? this.getDocumentsFromCache();
  }

  getDocumentsFromCache(): readonly ListedDocument[] {
    const settings = this.txDocumentsModule.getModule()!;
    const documents = this.service.getDocumentsForModule(settings);
    return this.order.order(documents, settings.document_ordering);
  }
}

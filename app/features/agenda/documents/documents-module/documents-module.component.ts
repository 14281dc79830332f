import { Component, inject } from '@app/kit';
import { moduleRecords } from '@app/data/loading/records';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { $txDocumentsModule, type DocumentsModule } from '../documents.models';

/** The frame of a module's documents: it stands once their settings are there. */
@Component({
  selector: 'txDocumentsModule',
  require: { txApp: '^^txApp', txModule: '^^txModule' },
  template: `
    <ui-view ng-if="$ctrl.getModule()"></ui-view>
    <tx-records-notice of="$ctrl.records"></tx-records-notice>
  `,
})
export class DocumentsModuleComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  txModule!: Pick<ModuleComponent, 'getModule'>;

  private readonly fetcher = inject('$txDocumentService');
  readonly records = moduleRecords($txDocumentsModule, {
    documents: (app) => this.fetcher.fetchDocuments(app),
  });

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  getModuleId(): number {
    return this.txModule.getModule().id;
  }

  getModule(): DocumentsModule | undefined {
    return this.records.record;
  }
}

import { Component, inject } from '@app/kit';
import type { AppComponent } from '@app/shell/app/app.component';
import '@app/shell/modules/module-failed/module-failed.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import type { DocumentsModule } from '../documents.models';
import { DocumentsModuleService } from '../documents.service';

/** The frame of a module's documents: it stands once their settings are there. */
@Component({
  selector: 'txDocumentsModule',
  require: { txApp: '^^txApp', txModule: '^^txModule' },
  template: `
    <ui-view ng-if="$ctrl.getModule()"></ui-view>
    <tx-module-failed ng-if="$ctrl.hasFailed && !$ctrl.getModule()"></tx-module-failed>
  `,
})
export class DocumentsModuleComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  txModule!: Pick<ModuleComponent, 'getModule'>;
  hasFailed = false;

  private readonly fetcher = inject('$txDocumentService');
  private readonly modules = inject(DocumentsModuleService);

  $onInit(): void {
    this.fetcher.fetchDocuments(this.getAppUrl()).catch(() => undefined);
    this.fetcher.fetchDocumentsModule(this.getAppUrl(), this.getModuleId()).catch(() => {
      this.hasFailed = true;
    });
  }

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  getModuleId(): number {
    return this.txModule.getModule().id;
  }

  getModule(): DocumentsModule | undefined {
    return this.modules.getDocumentsModuleForModule(this.txModule.getModule());
  }
}

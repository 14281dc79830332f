import { moduleRecords } from '@app/data/loading/records';
import { frameUrl } from '@app/data/requests/addresses';
import { Component } from '@app/kit';
import '@app/shared/content/trusted-url.pipe';
import '@app/shared/records/records-notice.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { $txIframeModule } from '../iframe.models';
import style from './iframe-module.component.css';
import template from './iframe-module.component.html';

/** Fills the content area with a web page. */
@Component({ selector: 'txIframeModule', require: { txModule: '^txModule' }, template, style })
export class IframeModuleComponent {
  txModule!: Pick<ModuleComponent, 'getModule'>;
  readonly records = moduleRecords($txIframeModule);

  /** Nothing for an address that no frame may take. */
  getAddress(): string | undefined {
    return frameUrl(this.records.record?.link);
  }
}

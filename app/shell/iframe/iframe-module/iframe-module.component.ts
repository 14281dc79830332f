import { Component } from '@app/kit';
import { frameUrl } from '@app/data/requests/addresses';
import '@app/shell/modules/module-failed/module-failed.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { ModuleSettingsScreen } from '@app/shell/modules/module-settings.screen';
import type { IframeModuleRecord } from '../iframe.models';
import style from './iframe-module.component.css';
import template from './iframe-module.component.html';

/** Fills the content area with a web page. */
@Component({
  selector: 'txIframeModule',
  inputs: { settings: '<' },
  require: { txModule: '^txModule' },
  template,
  style,
})
export class IframeModuleComponent extends ModuleSettingsScreen<IframeModuleRecord> {
  txModule!: Pick<ModuleComponent, 'getModule'>;
  /** Nothing for an address that no frame may take. */
  address?: string;

  protected override show(record: IframeModuleRecord): void {
    super.show(record);
    this.address = frameUrl(record.link);
  }
}

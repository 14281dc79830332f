import { moduleRecords } from '@app/data/loading/records';
import { Component } from '@app/kit';
import '@app/shared/content/compile-html.directive';
import '@app/shared/records/records-notice.component';
import { $txHtmlModule } from '../html.models';
import style from './html-module.component.css';
import template from './html-module.component.html';

/** The organiser's page, as safe markup. */
@Component({ selector: 'txHtmlModule', template, style })
export class HtmlModuleComponent {
  readonly records = moduleRecords($txHtmlModule);
}

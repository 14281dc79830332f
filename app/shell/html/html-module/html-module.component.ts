import { Component } from '@app/kit';
import '@app/shell/modules/module-failed/module-failed.component';
import { ModuleSettingsScreen } from '@app/shell/modules/module-settings.screen';
import type { HtmlModuleRecord } from '../html.models';
import style from './html-module.component.css';
import template from './html-module.component.html';
import '@app/shared/content/compile-html.directive';

/** The organiser's page, as safe markup. */
@Component({ selector: 'txHtmlModule', inputs: { settings: '<' }, template, style })
export class HtmlModuleComponent extends ModuleSettingsScreen<HtmlModuleRecord> {}

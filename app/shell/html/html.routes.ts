import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { inject, Injectable } from '@app/kit';
import { moduleState } from '../modules/module-types';
import { ModuleSettingsResolver } from '../modules/module-settings.resolver';
import { getResolverAsResolve } from '../routing/resolver';
import { $txHtmlModule, type HtmlModuleRecord } from './html.models';

@Injectable()
export class HtmlModuleStartupResolver extends ModuleSettingsResolver<HtmlModuleRecord> {
  protected readonly Model = inject($txHtmlModule);
}

export const htmlStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('html'),
    component: 'txHtmlModule',
    resolve: { settings: getResolverAsResolve(HtmlModuleStartupResolver) },
    lazyLoad: () => import('./screens'),
  },
];

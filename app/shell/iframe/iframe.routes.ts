import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant, inject, Injectable } from '@app/kit';
import { moduleState } from '../modules/module-types';
import { ModuleSettingsResolver } from '../modules/module-settings.resolver';
import { getResolverAsResolve } from '../routing/resolver';
import { $txIframeModule, type IframeModuleRecord } from './iframe.models';

declare module '@app/kit' {
  interface Services {
    IframeRoutes: typeof IframeRoutes;
  }
}

export const IframeRoutes = constant('IframeRoutes', { IFRAME_MODULE: moduleState('iframe').name });

@Injectable()
export class IframeModuleStartupResolver extends ModuleSettingsResolver<IframeModuleRecord> {
  protected readonly Model = inject($txIframeModule);
}

export const iframeStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('iframe'),
    component: 'txIframeModule',
    resolve: { settings: getResolverAsResolve(IframeModuleStartupResolver) },
    lazyLoad: () => import('./screens'),
  },
];

import { inject, Injectable } from '@app/kit';
import '@app/data/loading/resource.service';
import { Module } from './modules.models';

declare module '@app/kit' {
  interface Services {
    $txModuleService: ModulesFetcherService;
  }
}

@Injectable('$txModuleService')
export class ModulesFetcherService {
  readonly fetchModule = inject('$txResourceService').currySingleResourceFetcher(inject(Module));
}

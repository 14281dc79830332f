import { inject, Injectable } from '@app/kit';
import { $txInfobooth, $txInfoboothModule } from './infobooths.models';

declare module '@app/kit' {
  interface Services {
    $txInfoboothService: InfoboothsFetcherService;
  }
}

@Injectable('$txInfoboothService')
export class InfoboothsFetcherService {
  private readonly resources = inject('$txResourceService');

  readonly fetchInfobooths = this.resources.curryQueryResourceFetcher(inject($txInfobooth));
  readonly fetchInfoboothModule = this.resources.curryModuleResourceFetcher(
    inject($txInfoboothModule),
  );
}

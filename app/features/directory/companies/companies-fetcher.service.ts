import { inject, Injectable } from '@app/kit';
import { Company, CompanyGroup, CompanySocialInfo, CompanyVisibility } from './companies.models';

declare module '@app/kit' {
  interface Services {
    $txCompaniesService: CompaniesFetcherService;
  }
}

@Injectable('$txCompaniesService')
export class CompaniesFetcherService {
  private readonly fetchers = inject('$txResourceService');

  readonly fetchAllCompanies = this.fetchers.curryQueryResourceFetcher(inject(Company));
  /** The companies of one module. */
  readonly fetchCompanies = this.fetchers.curryModuleListFetcher(inject(Company));
  readonly fetchGroups = this.fetchers.curryModuleListFetcher(inject(CompanyGroup));
  readonly fetchSocialInfo = this.fetchers.curryQueryResourceFetcher(inject(CompanySocialInfo));
  readonly fetchVisibility = this.fetchers.curryEventResourceFetcher(inject(CompanyVisibility));
}

import { inject } from '@app/kit';
import { searchIn } from '@app/shared/search/search-sources';
import { shownTexts } from '@app/shared/search/search-text';
import { RecordScreens } from '@app/shell/links/record-screens';
import { CompanyVisibility, type CompanyRecord } from './companies.models';
import { CompaniesModuleService, CompaniesService, CompanySearchKeys } from './companies.service';

searchIn<CompanyRecord>('companies', () => {
  const companies = inject(CompaniesService);
  const modules = inject(CompaniesModuleService);
  const visibility = inject(CompanyVisibility).cache;
  return {
    keys: [
      'company_name',
      (company) => shownTexts(company, CompanySearchKeys, visibility.single(company.app)),
    ],
    items(module) {
      const settings = modules.getCompaniesModuleFromModule(module);
      return settings && companies.getCompaniesForModule(settings);
    },
    title: ({ company_name }) => company_name,
    open: RecordScreens.company,
  };
});

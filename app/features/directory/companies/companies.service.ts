import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import {
  CompaniesModule,
  Company,
  type CompaniesModuleRecord,
  type CompanyRecord,
} from './companies.models';
import { companiesOf, isInGroups } from './shown-companies';

export const CompanySearchKeys = [
  'company_name',
  'about',
  'address',
  'email',
  'website',
  'phone_number',
] as const;

@Injectable()
export class CompaniesModuleService {
  private readonly settings = inject(CompaniesModule).cache;

  getCompaniesModuleFromModule({ id }: Pick<Module, 'id'>): CompaniesModuleRecord | undefined {
    return this.settings.query({ module: id })[0];
  }
}

@Injectable()
export class CompaniesService {
  private readonly companies = inject(Company).cache;

  isCompanyInGroups(company: CompanyRecord, groups: readonly string[]): boolean {
    return isInGroups(company, groups);
  }

  isInCompaniesModule(settings: CompaniesModuleRecord, company: CompanyRecord): boolean {
    return companiesOf(settings, [company]).length > 0;
  }

  getCompaniesForModule(settings: CompaniesModuleRecord): readonly CompanyRecord[] {
    return companiesOf(settings, this.companies.query());
  }
}

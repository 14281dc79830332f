import * as Models from '@app/api/models';
import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import {
  CompaniesModule,
  Company,
  type CompaniesModuleRecord,
  type CompanyRecord,
} from './companies.models';

export const CompanySearchKeys = [
  'company_name',
  'about',
  'address',
  'email',
  'website',
  'phone_number',
] as const;

const { CompanyDisplayEnum } = Models.CompaniesModule;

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
    return !!company.groups?.some((group) => groups.includes(group));
  }

  isInCompaniesModule(settings: CompaniesModuleRecord, company: CompanyRecord): boolean {
    switch (settings.company_display) {
      case CompanyDisplayEnum.All:
        return true;
      case CompanyDisplayEnum.Groups:
        return this.isCompanyInGroups(company, settings.company_groups);
      case CompanyDisplayEnum.Company:
        return settings.companies.includes(company.id);
      default:
        return false;
    }
  }

  getCompaniesForModule(settings: CompaniesModuleRecord): readonly CompanyRecord[] {
    return this.companies.query((company) => this.isInCompaniesModule(settings, company));
  }
}

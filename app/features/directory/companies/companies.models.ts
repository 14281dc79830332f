import { model } from '@app/data/models/model';
import type { EventRecord, ContentOrderingSettings, OrderEntryRecord } from '@app/data/record';
import type { SocialSite } from '@app/data/people/people.models';

export interface CompanyRecord extends EventRecord {
  id: number;
  company_name: string;
  logo: string | null;
  /** Rich text. */
  about: string;
  address: string;
  email: string;
  phone_number: string;
  website: string;
  /** Ids of maps, pins and text locations. */
  location: number[];
  groups: string[];
  /** Person ids. */
  representatives: number[];
  documents: number[];
}

export interface CompanyGroupRecord extends EventRecord {
  uuid: string;
  label: string;
}

export interface CompanySocialInfoRecord extends EventRecord {
  uuid: string;
  company: number;
  site: SocialSite;
  /** Names or addresses, separated by commas. */
  info: string;
}

/** Which fields of a company attendees may see. */
export interface CompanyVisibilityRecord extends EventRecord {
  logo: boolean;
  company_name: boolean;
  groups: boolean;
  location: boolean;
  about: boolean;
  address: boolean;
  email: boolean;
  phone_number: boolean;
  website: boolean;
}

export interface CompaniesModuleRecord extends EventRecord {
  id: number;
  module: number;
  company_display: 'all' | 'groups' | 'company';
  companies: number[];
  company_groups: string[];
  /** A number only refers to settings that are kept elsewhere. */
  company_ordering: ContentOrderingSettings | number;
  companygroup_ordering: ContentOrderingSettings | number;
  view_by: 'companies' | 'groups';
  order_toggle: 'alpha' | 'manual_company' | 'manual_companygroups';
}

export const CompaniesModule = model<CompaniesModuleRecord>('CompaniesModule', {
  path: 'apps/:app/modules/:module/companies/',
  cache: 'companiesmodule',
  id: 'module',
  refuse: { create: 'Explicit CompaniesModule creation is not allowed!' },
});

export const CompanyGroup = model<CompanyGroupRecord>('CompanyGroup', {
  path: 'apps/:app/companygroups/:uuid/',
  cache: 'companygroup',
  id: 'uuid',
});

export const CompanySocialInfo = model<CompanySocialInfoRecord>('CompanySocialInfo', {
  path: 'apps/:app/company-social-info/:uuid/',
  cache: 'companysocialinfo',
  id: 'uuid',
});

export const CompanyVisibility = model<CompanyVisibilityRecord>('CompanyVisibility', {
  path: 'apps/:app/companyvisibility/',
  cache: 'companyfieldvisibility',
  id: 'app',
});

export const Company = model<CompanyRecord>('Company', {
  path: 'apps/:app/companies/:id/',
  cache: 'company',
});

export const SlimCompany = model<CompanyRecord>('SlimCompany', {
  path: 'apps/:app/companies/slim/',
  cache: 'slim-companies',
  messages: 'company',
  refuse: { save: 'Saving not allowed on slim endpoints' },
});

export const $txCompanyOrder = model<OrderEntryRecord>('$txCompanyOrder', {
  path: 'apps/:app/modules/:module/companies/companies/ordering/',
  cache: 'companyordering',
  id: 'object_id',
});

export const $txCompanyGroupOrder = model<OrderEntryRecord>('$txCompanyGroupOrder', {
  path: 'apps/:app/modules/:module/companies/company-groups/ordering/',
  cache: 'companygroupordering',
  id: 'object_id',
});

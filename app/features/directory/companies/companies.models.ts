import { inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { flagToggle, type FlagToggle } from '@app/data/models/flags';
import { model, type ActionCall, type Entity } from '@app/data/models/model';
import type { EventRecord, ContentOrderingSettings, OrderEntryRecord } from '@app/data/record';
import type { SocialSite } from '@app/data/people/people.models';
import { GenericOrderService } from '@app/shared/ordering/generic-order.service';
import { Module } from '@app/shell/modules/modules.models';
import { companiesOf } from './shown-companies';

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

export interface CompaniesModuleRecord {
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

export type Company = Entity<CompanyRecord>;
export type CompanyGroup = Entity<CompanyGroupRecord, { getTitle(): string }>;

interface QueryByModule<T> {
  queryByModule: ActionCall<T[]>;
}

export const CompanyGroup = model<
  CompanyGroupRecord,
  { getTitle(): string },
  QueryByModule<CompanyGroup>
>('CompanyGroup', {
  path: 'apps/:app/companygroups/:uuid/',
  cache: 'companygroup',
  id: 'uuid',
  actions: {
    queryByModule: {
      method: 'GET',
      path: 'apps/:app/modules/:module/companies/company-groups/',
      isList: true,
    },
  },
  methods: () => ({
    getTitle() {
      return this.label;
    },
  }),
});

export const CompanySocialInfo = model<CompanySocialInfoRecord>('CompanySocialInfo', {
  path: 'apps/:app/company-social-info/:uuid/',
  cache: 'companysocialinfo',
  id: 'uuid',
});

const EDITABLE_FIELDS = [
  'location',
  'about',
  'address',
  'email',
  'phone_number',
  'website',
] as const;

export const CompanyVisibility = model<
  CompanyVisibilityRecord,
  FlagToggle<CompanyVisibilityRecord>,
  { getEditableFields(): typeof EDITABLE_FIELDS }
>('CompanyVisibility', {
  path: 'apps/:app/companyvisibility/',
  cache: 'companyfieldvisibility',
  id: 'app',
  methods: () => ({ toggle: flagToggle('apps/:app/companyvisibility/') }),
  statics: () => ({ getEditableFields: () => EDITABLE_FIELDS }),
});

export const Company = model<CompanyRecord, unknown, QueryByModule<Company>>('Company', {
  path: 'apps/:app/companies/:id/',
  cache: 'company',
  actions: {
    queryByModule: {
      method: 'GET',
      path: 'apps/:app/modules/:module/companies/companies/',
      isList: true,
    },
  },
});

export const SlimCompany = model<CompanyRecord>('SlimCompany', {
  path: 'apps/:app/companies/slim/',
  cache: 'slim-companies',
  messages: 'company',
  refuse: { save: 'Saving not allowed on slim endpoints' },
});

/** Where an organiser has put each company of a module by hand. */
export const $txCompanyOrder = model<
  OrderEntryRecord,
  unknown,
  { sortCompanies<T extends { id: number }>(companies: T[], ordering?: OrderEntryRecord[]): T[] }
>('$txCompanyOrder', {
  path: 'apps/:app/modules/:module/companies/companies/ordering/',
  cache: 'companyordering',
  id: 'object_id',
  actions: { save: { method: 'PUT', isList: true } },
  statics: () => {
    const order = inject(GenericOrderService);
    return { sortCompanies: (companies, ordering) => order.sort(companies, ordering) };
  },
});

export const $txCompanyGroupOrder = model<
  OrderEntryRecord,
  unknown,
  { sortGroups<T extends { uuid: string }>(groups: T[], ordering?: OrderEntryRecord[]): T[] }
>('$txCompanyGroupOrder', {
  path: 'apps/:app/modules/:module/companies/company-groups/ordering/',
  cache: 'companygroupordering',
  id: 'object_id',
  actions: { save: { method: 'PUT', isList: true } },
  statics: () => {
    const order = inject(GenericOrderService);
    return { sortGroups: (groups, ordering) => order.sort(groups, ordering) };
  },
});

type Filter<T> = (record: T) => boolean;

interface CompaniesModuleMethods {
  isCompanyInModule(company: CompanyRecord): boolean;
  isGroupInModule(group: CompanyGroupRecord | string): boolean;
  /** Nothing while the module or its event is not known. */
  getCompaniesFromCache(filter?: Filter<Company>): Company[] | undefined;
  getGroupsFromCache(filter?: Filter<CompanyGroup>): CompanyGroup[];
  /** This and the next sort the list itself. */
  sortCompanies(companies: Company[], ordering?: OrderEntryRecord[]): Company[];
  sortGroups(groups: CompanyGroup[], ordering?: OrderEntryRecord[]): CompanyGroup[];
  getSortedCompaniesFromCache(filter?: Filter<Company>): Company[] | undefined;
  getSortedGroupsFromCache(filter?: Filter<CompanyGroup>): CompanyGroup[];
}

const choices = {
  SORT_ALPHA: 'alpha',
  SORT_BY_MANUAL_COMPANIES: 'manual_company',
  SORT_BY_MANUAL_COMPANYGROUPS: 'manual_companygroups',
  VIEW_BY_COMPANIES: 'companies',
  VIEW_BY_COMPANYGROUPS: 'groups',
  DISPLAY_ALL: 'all',
  DISPLAY_GROUPS: 'groups',
  VIEW_TYPE_LIST: 'list',
  VIEW_TYPE_GRID: 'grid',
} as const;

export type CompaniesModule = Entity<CompaniesModuleRecord, CompaniesModuleMethods>;

export const CompaniesModule = model<CompaniesModuleRecord, CompaniesModuleMethods, typeof choices>(
  'CompaniesModule',
  {
    path: 'apps/:app/modules/:module/companies/',
    cache: 'companiesmodule',
    id: 'module',
    refuse: { create: 'Explicit CompaniesModule creation is not allowed!' },
    statics: () => choices,
    methods: () => {
      const apps = inject(App).cache;
      const companyCache = inject(Company).cache;
      const groupCache = inject(CompanyGroup).cache;
      const modules = inject(Module).cache;
      const byHand = { companies: inject($txCompanyOrder), groups: inject($txCompanyGroupOrder) };
      return {
        isCompanyInModule(company) {
          return companiesOf(this, [company]).length > 0;
        },
        isGroupInModule(group) {
          const uuid = typeof group === 'string' ? group : group.uuid;
          return this.company_display === choices.DISPLAY_GROUPS
            ? this.company_groups.includes(uuid)
            : !!this.getCompaniesFromCache(({ groups }) => groups.includes(uuid))?.length;
        },
        getCompaniesFromCache(filter = () => true) {
          const app = apps.single(modules.single(this.module)?.app)?.url_name;
          if (!app) return undefined;
          return companiesOf(this, companyCache.query({ app })).filter(filter);
        },
        getGroupsFromCache(filter = () => true) {
          return groupCache.query().filter((group) => this.isGroupInModule(group) && filter(group));
        },
        sortCompanies(companies, ordering) {
          return this.order_toggle === choices.SORT_BY_MANUAL_COMPANIES
            ? byHand.companies.sortCompanies(companies, ordering)
            : companies.sort(
                (a, b) => compare(lower(a.company_name), lower(b.company_name)) || a.id - b.id,
              );
        },
        sortGroups(groups, ordering) {
          return this.order_toggle === choices.SORT_BY_MANUAL_COMPANYGROUPS
            ? byHand.groups.sortGroups(groups, ordering)
            : groups.sort(
                (a, b) => compare(lower(a.label), lower(b.label)) || compare(a.uuid, b.uuid),
              );
        },
        getSortedCompaniesFromCache(filter) {
          const companies = this.getCompaniesFromCache(filter);
          return companies && this.sortCompanies(companies, [...byHand.companies.cache.query()]);
        },
        getSortedGroupsFromCache(filter) {
          return this.sortGroups(this.getGroupsFromCache(filter), [...byHand.groups.cache.query()]);
        },
      };
    },
  },
);

const lower = (text?: string | null) => (text ?? '').toLowerCase();
const compare = (a: string, b: string) => (a === b ? 0 : a < b ? -1 : 1);

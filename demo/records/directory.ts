/*
 * Builds the records of companies and information booths, each a full set of defaults under
 * whatever the caller gives. Company 1 is the one that the social link names, and booth 12 belongs
 * to module 29, as do the booth settings. The lists of both modules start empty, so a caller has
 * to fill in what a module should show.
 */
import type {
  CompaniesModuleRecord,
  CompanyGroupRecord,
  CompanyRecord,
  CompanySocialInfoRecord,
  CompanyVisibilityRecord,
} from '@app/features/directory/companies/companies.models';
import type {
  BoothRecord,
  InfoboothModuleRecord,
} from '@app/features/directory/infobooths/infobooths.models';
import { orderedBy } from './ordering';

export function company(given: Partial<CompanyRecord> = {}): CompanyRecord {
  return {
    app: 'demo',
    id: 1,
    company_name: 'Acme',
    logo: null,
    about: '',
    address: '',
    email: '',
    phone_number: '',
    website: '',
    location: [],
    groups: [],
    representatives: [],
    documents: [],
    ...given,
  };
}

export function companyGroup(given: Partial<CompanyGroupRecord> = {}): CompanyGroupRecord {
  return { app: 'demo', uuid: 'g-1', label: 'Gold', ...given };
}

export function companySocialInfo(
  given: Partial<CompanySocialInfoRecord> = {},
): CompanySocialInfoRecord {
  return { app: 'demo', uuid: 'cs-1', company: 1, site: 'twitter', info: 'acme', ...given };
}

/**
 * Shows everything by default. Its flags bear the names of the company's own fields, so `{ email:
 * false }` concerns `email` of company().
 */
export function companyVisibility(
  given: Partial<CompanyVisibilityRecord> = {},
): CompanyVisibilityRecord {
  return {
    app: 'demo',
    logo: true,
    company_name: true,
    groups: true,
    location: true,
    about: true,
    address: true,
    email: true,
    phone_number: true,
    website: true,
    ...given,
  };
}

/**
 * The orderings name fields of company() and companyGroup(). orderedBy takes any string, so the
 * compiler won't notice when such a field is renamed.
 */
export function companiesModule(given: Partial<CompaniesModuleRecord> = {}): CompaniesModuleRecord {
  return {
    id: 1,
    module: 27,
    company_display: 'all',
    companies: [],
    company_groups: [],
    company_ordering: orderedBy('company_name'),
    companygroup_ordering: orderedBy('label'),
    view_by: 'companies',
    order_toggle: 'alpha',
    ...given,
  };
}

/**
 * The icon is text by default and `icon_img` is null; a booth with a picture needs both
 * `icon_toggle` and `icon_img`.
 */
export function booth(given: Partial<BoothRecord> = {}): BoothRecord {
  return {
    app: 'demo',
    id: 12,
    module: 29,
    title: 'Wifi',
    content: '<p>Join the network "Guest".</p>',
    content_panels: [],
    banner_img: null,
    location: [],
    more: [],
    icon_toggle: 'text',
    icon_text: 'wifi',
    icon_img: null,
    infobooth_toggle: 'infobooth',
    actions: [],
    ...given,
  };
}

export function infoboothModule(given: Partial<InfoboothModuleRecord> = {}): InfoboothModuleRecord {
  return {
    module: 29,
    infobooths: [],
    infobooth_ordering: orderedBy('title'),
    ...given,
  };
}

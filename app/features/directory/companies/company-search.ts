import { constant } from '@app/kit';
import { searchOver, withoutMarkup } from '@app/shared/search/search-text';
import type { Company } from './companies.models';

declare module '@app/kit' {
  interface Services {
    COMPANIES_SEARCH_KEYS: typeof COMPANIES_SEARCH_KEYS;
  }
}

export const COMPANIES_SEARCH_KEYS = constant('COMPANIES_SEARCH_KEYS', [
  'company_name',
  'address',
  'about',
] as const);

/** Whether a module's search finds a company. */
export const searched = searchOver((company: Company) =>
  COMPANIES_SEARCH_KEYS.map((key) => withoutMarkup(company[key])),
);

import { constant } from '@app/kit';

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

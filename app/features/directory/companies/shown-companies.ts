import type { CompaniesModuleRecord, Company } from './companies.models';

export function isInGroups(
  { groups }: Pick<Company, 'groups'>,
  chosen: readonly string[],
): boolean {
  return !!groups?.some((group) => chosen.includes(group));
}

/** The companies that a module shows, ordered by hand where its settings list them. */
export function companiesOf<T extends Pick<Company, 'id' | 'groups'>>(
  { companies, company_display, company_groups }: CompaniesModuleRecord,
  all: readonly T[],
): readonly T[] {
  switch (company_display) {
    case 'all':
      return all;
    case 'groups':
      return all.filter((company) => isInGroups(company, company_groups));
    case 'company':
      return pick(all, companies, ({ id }) => id);
    default:
      return [];
  }
}

/** The records with these ids, in the order of the ids. */
export function pick<T, Id>(all: readonly T[], ids: readonly Id[], idOf: (record: T) => Id): T[] {
  const known = new Map(all.map((record) => [idOf(record), record]));
  return [...new Set(ids)].map((id) => known.get(id)).filter((record) => record !== undefined);
}

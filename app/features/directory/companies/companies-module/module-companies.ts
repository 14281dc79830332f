import type { ContentOrderingSettings } from '@app/data/record';
import type { CompaniesModuleRecord, Company, CompanyGroup } from '../companies.models';
import { pick } from '../shown-companies';

export function groupsOf(
  { company_display, company_groups }: CompaniesModuleRecord,
  all: readonly CompanyGroup[],
  companies: readonly Company[],
): readonly CompanyGroup[] {
  switch (company_display) {
    case 'all':
      return all;
    case 'groups':
      return pick(all, company_groups, ({ uuid }) => uuid);
    case 'company': {
      const own = new Set(companies.flatMap(({ groups }) => groups ?? []));
      return all.filter(({ uuid }) => own.has(uuid));
    }
    default:
      return [];
  }
}

/** Puts the companies of each group together, in the order of the groups. */
export function byGroup(
  {
    company_display,
    company_groups: places,
    companygroup_ordering: ordering,
  }: CompaniesModuleRecord,
  companies: readonly Company[],
): readonly Company[] {
  const isGrouped =
    company_display === 'groups' &&
    places.length > 1 &&
    isOrdering(ordering) &&
    (ordering.order_by === 'custom' || ordering.fields.length > 0);
  if (!isGrouped) return companies;
  // A company of several groups stands with the first that it names itself.
  const placeOf = ({ groups }: Company) =>
    places.indexOf(groups.find((group) => places.includes(group))!);
  return [...companies].sort((a, b) => placeOf(a) - placeOf(b));
}

/** The server may send only the number of such settings. */
export function isOrdering(
  ordering: ContentOrderingSettings | number | null | undefined,
): ordering is ContentOrderingSettings {
  return typeof ordering === 'object' && ordering !== null;
}

import type {
  CompaniesModuleRecord,
  CompanyGroupRecord,
  CompanyRecord,
} from '@app/features/directory/companies/companies.models';
import { uniq } from 'es-toolkit/array';
import type { LiveEvent } from '../live-event';
import type { Rules } from '../rules';
import { settings } from './general';
import { chosen, inOrder } from './lists';

/** The companies and groups that a module shows. */
export const companyRules: Rules = {
  'GET apps/:app/modules/:module/companies/companies/': ({ event, params }) =>
    companiesOf(event, settings(event, 'companiesModule', params)),
  'GET apps/:app/modules/:module/companies/company-groups/': ({ event, params }) =>
    groupsOf(event, settings(event, 'companiesModule', params)),
};

function companiesOf(event: LiveEvent, module: CompaniesModuleRecord): CompanyRecord[] {
  const all = event.all('company');
  const shown = {
    all,
    groups: all.filter(({ groups }) => groups.some((id) => module.company_groups.includes(id))),
    company: chosen(event, 'company', module.companies),
  };
  return inOrder(shown[module.company_display], module.company_ordering);
}

function groupsOf(event: LiveEvent, module: CompaniesModuleRecord): CompanyGroupRecord[] {
  if (module.company_display === 'all') return event.all('companyGroup');
  if (module.company_display === 'groups') {
    return chosen(event, 'companyGroup', module.company_groups);
  }
  const named = companiesOf(event, module).flatMap(({ groups }) => groups);
  return chosen(event, 'companyGroup', uniq(named));
}

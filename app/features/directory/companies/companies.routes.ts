import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    CompaniesRoutes: typeof CompaniesRoutes;
  }
}

export const CompaniesRoutes = constant('CompaniesRoutes', {
  COMPANIES_MODULE: moduleState('companies').name,
  COMPANIES_MODULE_LIST: 'app.modules.companies.list',
  COMPANIES_MODULEGROUP: 'app.modules.companies.group',
  COMPANY: 'app.company',
  COMPANY_GROUP: 'app.companygroup',
});

const lazyLoad = () => import('./screens');

export const companiesStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('companies'),
    component: 'txCompaniesModule',
    redirectTo: CompaniesRoutes.COMPANIES_MODULE_LIST,
    lazyLoad,
  },
  {
    name: CompaniesRoutes.COMPANIES_MODULE_LIST,
    url: '/list',
    component: 'txCompaniesModuleList',
  },
  {
    name: CompaniesRoutes.COMPANIES_MODULEGROUP,
    url: '/group/:companygroupId/',
    component: 'txCompaniesModuleGroup',
  },
  {
    name: CompaniesRoutes.COMPANY,
    url: '/company/:companyId',
    component: 'txCompanyCard',
    lazyLoad,
  },
  {
    name: CompaniesRoutes.COMPANY_GROUP,
    url: '/companygroup/:companygroupId',
    component: 'txCompanygroupList',
    lazyLoad,
  },
];

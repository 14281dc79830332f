import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import {
  CompaniesModule,
  Company,
  CompanyGroup,
  CompanySocialInfo,
  CompanyVisibility,
} from './companies.models';
import { companiesStates } from './companies.routes';

export const companiesModule = angular.module('tarvix.components.companies', ['ui.router']);

configure(companiesModule, () => {
  inject('$txBootstrapperProvider')
    .get(CompanyVisibility)
    .query(Company, CompanyGroup, CompanySocialInfo)
    .module(CompaniesModule, 'companies');
  registerStates(companiesStates);
});

import { angular, configure, inject } from '@app/kit';
import {
  CompaniesModule,
  Company,
  CompanyGroup,
  CompanySocialInfo,
  CompanyVisibility,
} from './companies.models';

export const companiesModule = angular.module('tarvix.components.companies', []);

configure(companiesModule, () =>
  inject('$txBootstrapperProvider')
    .get(CompanyVisibility)
    .query(Company, CompanyGroup, CompanySocialInfo)
    .module(CompaniesModule, 'companies'),
);

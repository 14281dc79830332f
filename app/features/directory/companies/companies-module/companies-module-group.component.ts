import { Component, derived, inject } from '@app/kit';
import type { Company } from '../companies.models';
import '../company-grid/company-grid.component';
import type { CompaniesModuleComponent } from './companies-module.component';

/** The companies of one group, as their module searches and orders them. */
@Component({
  selector: 'txCompaniesModuleGroup',
  require: { frame: '^^txCompaniesModule' },
  template: `
    <div class="tx-list-screen" tx-scroll-container>
      <tx-search ng-model="$ctrl.frame.search.text"></tx-search>
      <div class="tx-page">
        <tx-records-notice
          ng-if="$ctrl.getCompanies().length === 0 && !$ctrl.frame.search.text"
          of="$ctrl.frame.records"
          list="companies"
          empty="COMPANIES_NO_RESULTS"
        ></tx-records-notice>
        <p
          class="tx-empty"
          ng-if="$ctrl.getCompanies().length === 0 && $ctrl.frame.search.text"
          translate="COMPANIES_NO_RESULTS"
        ></p>
        <vd-companies-list companies="$ctrl.getCompanies()"></vd-companies-list>
      </div>
    </div>
  `,
})
export class CompaniesModuleGroupComponent {
  frame!: CompaniesModuleComponent;

  private readonly history = inject('$txNavigation');
  readonly companygroupId = inject('$uiRouterGlobals').params['companygroupId'] as string;

  readonly getCompanies = derived(
    () => [this.frame.getCompanies()],
    (companies): readonly Company[] =>
      companies.filter(({ groups }) => groups?.includes(this.companygroupId)),
  );

  $onInit(): void {
    this.history.stamp();
    // For the way back from a company: this screen has its own place in the history.
    this.history.setData('search', this.frame.search.text);
  }
}

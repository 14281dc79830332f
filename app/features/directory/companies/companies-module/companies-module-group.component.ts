import { Component, derived, inject } from '@app/kit';
import type { SearchedList } from '@app/shared/search/searched-list';
import '@app/shared/search/searched-list.component';
import type { Company } from '../companies.models';
import '../company-grid/company-grid.component';
import type { CompaniesModuleComponent } from './companies-module.component';

/** The companies of one group, as their module searches and orders them. */
@Component({
  selector: 'txCompaniesModuleGroup',
  require: { frame: '^^txCompaniesModule' },
  template: `
    <tx-searched-list
      list="$ctrl"
      of="$ctrl.frame.records"
      name="companies"
      empty="COMPANIES_NO_RESULTS"
    >
      <vd-companies-list companies="$ctrl.found()"></vd-companies-list>
    </tx-searched-list>
  `,
})
export class CompaniesModuleGroupComponent implements SearchedList<Company> {
  frame!: CompaniesModuleComponent;

  private readonly history = inject('$txNavigation');
  readonly companygroupId = inject('$uiRouterGlobals').params['companygroupId'] as string;

  readonly all = derived(
    () => [this.frame.getAllCompanies()],
    (companies) => this.ofGroup(companies),
  );
  readonly found = derived(
    () => [this.frame.getCompanies()],
    (companies) => this.ofGroup(companies),
  );

  get text(): string {
    return this.frame.list.text;
  }

  set text(typed: string) {
    this.frame.list.text = typed;
  }

  $onInit(): void {
    this.history.stamp();
    // For the way back from a company: this screen has its own place in the history.
    this.history.setData('search', this.text);
  }

  private ofGroup(companies: readonly Company[]): readonly Company[] {
    return companies.filter(({ groups }) => groups?.includes(this.companygroupId));
  }
}

import { Component, derived, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import { searchedList } from '@app/shared/search/searched-list';
import '@app/shared/search/searched-list.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../companies-fetcher.service';
import { Company } from '../companies.models';
import '../company-grid/company-grid.component';

/** "Hall 2" comes before "Hall 10". */
const { compare } = new Intl.Collator('en', { numeric: true, sensitivity: 'accent' });

/** All companies of an event, or of one group: by their names. */
@Component({
  selector: 'txCompanygroupList',
  require: { txApp: '^^txApp' },
  template: `
    <tx-searched-list
      list="$ctrl.list"
      of="$ctrl.records"
      name="companies"
      empty="COMPANIES_NO_RESULTS"
      heading="COMPANIES"
    >
      <vd-companies-list companies="$ctrl.list.found()"></vd-companies-list>
    </tx-searched-list>
  `,
})
export class CompanyGroupListComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;

  private readonly companies = inject(Company).cache;
  private readonly fetcher = inject('$txCompaniesService');
  private readonly history = inject('$txNavigation');
  readonly records = records({
    lists: { companies: (app) => this.fetcher.fetchAllCompanies(app) },
  });
  readonly companygroupId = inject('$uiRouterGlobals').params['companygroupId'] as string;

  private readonly ordered = derived(
    () => [this.companies.query({ app: this.txApp.getUrlName() })],
    (all): readonly Company[] =>
      all
        .filter(({ groups }) => !this.companygroupId || groups?.includes(this.companygroupId))
        .sort((a, b) => compare(a.company_name ?? '', b.company_name ?? '')),
  );
  readonly list = searchedList(
    () => this.ordered(),
    ({ company_name }) => [company_name],
  );

  $onInit(): void {
    this.history.stamp();
  }
}

import { Component, derived, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import '@app/shared/records/records-notice.component';
import { keptSearch } from '@app/shared/search/kept-search';
import { searchOver } from '@app/shared/search/search-text';
import type { AppComponent } from '@app/shell/app/app.component';
import '../companies-fetcher.service';
import { Company } from '../companies.models';
import '../company-grid/company-grid.component';

const searched = searchOver(({ company_name }: Company) => [company_name]);

/** "Hall 2" comes before "Hall 10". */
const { compare } = new Intl.Collator('en', { numeric: true, sensitivity: 'accent' });

/** All companies of an event, or of one group: by their names. */
@Component({
  selector: 'txCompanygroupList',
  require: { txApp: '^^txApp' },
  template: `
    <div class="tx-list-screen" tx-scroll-container>
      <tx-search ng-model="$ctrl.search.text"></tx-search>
      <div class="tx-page">
        <tx-records-notice
          ng-if="$ctrl.getCompanies().length === 0 && !$ctrl.search.text"
          of="$ctrl.records"
          list="companies"
          empty="COMPANIES_NO_RESULTS"
        ></tx-records-notice>
        <p
          class="tx-empty"
          ng-if="$ctrl.getCompanies().length === 0 && $ctrl.search.text"
          translate="COMPANIES_NO_RESULTS"
        ></p>
        <vd-companies-list companies="$ctrl.getCompanies()"></vd-companies-list>
      </div>
    </div>
  `,
})
export class CompanyGroupListComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  readonly search = keptSearch();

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
  readonly getCompanies = derived(
    () => [this.ordered(), this.search.text],
    (companies, text): readonly Company[] => companies.filter(searched(text)),
  );

  $onInit(): void {
    this.history.stamp();
  }
}

import { Component, derived, inject } from '@app/kit';
import { moduleRecords } from '@app/data/loading/records';
import '@app/shared/ordering/list-order-filter.service';
import '@app/shared/records/records-notice.component';
import { shownTexts } from '@app/shared/search/search-text';
import { searchedList } from '@app/shared/search/searched-list';
import type { AppComponent } from '@app/shell/app/app.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import '../companies-fetcher.service';
import {
  CompaniesModule,
  Company,
  CompanyGroup,
  CompanyVisibility,
  type CompaniesModuleRecord,
  type CompanyVisibilityRecord,
} from '../companies.models';
import { COMPANIES_SEARCH_KEYS } from '../company-search';
import { companiesOf } from '../shown-companies';
import { byGroup, groupsOf, isOrdering } from './module-companies';

/** The frame of a module's companies: which they are, and what is searched among them. */
@Component({
  selector: 'txCompaniesModule',
  require: { txApp: '^^txApp', txModule: '^^txModule' },
  template: `
    <ui-view ng-if="$ctrl.isReady()"></ui-view>
    <tx-records-notice of="$ctrl.records"></tx-records-notice>
  `,
})
export class CompaniesModuleComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  txModule!: Pick<ModuleComponent, 'getModule'>;

  private readonly companies = inject(Company).cache;
  private readonly fetcher = inject('$txCompaniesService');
  private readonly groups = inject(CompanyGroup).cache;
  private readonly order = inject('$txListOrderFilter');
  private readonly visibility = inject(CompanyVisibility).cache;

  readonly records = moduleRecords(CompaniesModule, {
    companies: (app) => this.fetcher.fetchCompanies(app, this.getModuleId()),
    groups: (app) => this.fetcher.fetchGroups(app, this.getModuleId()),
    social: (app) => this.fetcher.fetchSocialInfo(app),
    visibility: (app) => this.fetcher.fetchVisibility(app),
  });

  /** All that the module shows. */
  readonly getAllCompanies = derived(
    () => [this.getModule(), this.companies.query({ app: this.txApp.getUrlName() })],
    (settings, all): readonly Company[] => {
      if (!settings) return [];
      const { company_ordering: ordering } = settings;
      const companies = companiesOf(settings, all);
      const ordered = isOrdering(ordering) ? this.order.order(companies, ordering) : companies;
      return byGroup(settings, ordered);
    },
  );
  /** A name finds its company also where the cards leave it to the logo. */
  readonly list = searchedList(
    () => this.getAllCompanies(),
    (company) => [
      company.company_name,
      ...shownTexts(company, COMPANIES_SEARCH_KEYS, this.getFields()),
    ],
    () => [this.getFields()],
  );
  /** Not narrowed by the search: what the screen offers stays while somebody types. */
  readonly getCompanyGroups = derived(
    () => [
      this.getModule(),
      this.groups.query({ app: this.txApp.getUrlName() }),
      this.getAllCompanies(),
    ],
    (settings, all, companies): readonly CompanyGroup[] =>
      settings ? groupsOf(settings, all, companies) : [],
  );

  /** The companies that the search finds. */
  getCompanies(): readonly Company[] {
    return this.list.found();
  }

  /** What may be seen of companies. Until it is known their cards would be empty. */
  getFields(): CompanyVisibilityRecord | undefined {
    return this.visibility.single(this.txApp.getUrlName());
  }

  getModule(): CompaniesModuleRecord | undefined {
    return this.records.record;
  }

  getModuleId(): number {
    return this.txModule.getModule().id;
  }

  isReady(): boolean {
    return !!this.getModule();
  }
}

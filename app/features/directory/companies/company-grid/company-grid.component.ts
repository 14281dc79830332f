import { thunk } from 'snabbdom';
import { Component, derived, inject } from '@app/kit';
import { LocationsService } from '@app/features/agenda/maps';
import '@app/shared/lists/long-list.component';
import '@app/shared/nodes/nodes';
import type { AnalyticsDirective } from '@app/shell/analytics/analytics.directive';
import type { AppComponent } from '@app/shell/app/app.component';
import { CompanyGroup, CompanyVisibility, type Company } from '../companies.models';
import { companyTile, type TileSurroundings } from './company-tile';
import style from './company-grid.component.css';

/** Companies as cards to open, as many as there are. */
@Component({
  selector: 'vdCompaniesList',
  inputs: { companies: '<' },
  require: { txApp: '^^txApp', analytics: '?^^txAnalytics' },
  template: `
    <tx-long-list
      items="$ctrl.companies"
      row="$ctrl.tile()"
      row-height="290"
      look="companies"
      on-tap="$ctrl.openCompany(item)"
    ></tx-long-list>
  `,
  style,
})
export class CompanyGridComponent {
  companies?: readonly Company[];
  txApp!: Pick<AppComponent, 'getUrlName'>;
  analytics?: AnalyticsDirective | null;

  private readonly $state = inject('$state');
  private readonly groups = inject(CompanyGroup).cache;
  private readonly locations = inject(LocationsService);
  private readonly places = inject('$vdLocation');
  private readonly routes = inject('CompaniesRoutes');
  private readonly visibility = inject(CompanyVisibility).cache;

  /** Groups, places and what may be seen of them may come after the companies. */
  readonly tile = derived(
    () => [
      this.visibility.single(this.txApp.getUrlName()),
      this.groups.query(),
      this.locations.version,
    ],
    (fields) => {
      const start = this.$state.href(this.routes.COMPANY, { companyId: 0 }).slice(0, -1);
      const around: TileSurroundings = {
        address: ({ id }) => start + id,
        fields,
        locations: ({ location }) =>
          this.locations
            .query(location)
            .map(({ location_name }) => this.places.create(location_name)),
        groups: ({ groups }) => this.groups.query(groups ?? []).map(({ label }) => label),
      };
      return (company: Company) => thunk('li', company.id, companyTile, [company, around]);
    },
  );

  openCompany({ id }: Company): void {
    void this.$state.go(this.routes.COMPANY, { companyId: id });
    this.analytics?.createAnalytics({
      label: 'companies_list_item',
      label_value: id,
      event: 'CLICK',
      parent: this.analytics.getAnalytics(),
    });
  }
}

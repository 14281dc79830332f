import { Component, inject } from '@app/kit';
import type { CompanyGroup } from '../companies.models';

/** Opens a group of a module's companies. */
@Component({
  selector: 'txCompanygroupListItem',
  inputs: { companygroup: '<', onOpen: '&?' },
  template: `
    <button class="tx-row" type="button" ng-click="$ctrl.onClick()">
      <strong class="is-wide">{{ $ctrl.companygroup.label }}</strong>
      <tx-icon name="arrow_forward"></tx-icon>
    </button>
  `,
  style: 'tx-companygroup-list-item { display: block; }',
})
export class CompanyGroupRowComponent {
  companygroup!: CompanyGroup;
  /** Comes before the group: with it, this row is gone. */
  onOpen?: () => void;

  private readonly $state = inject('$state');
  private readonly routes = inject('CompaniesRoutes');

  onClick(): void {
    const { uuid } = this.companygroup;
    this.onOpen?.();
    void this.$state.go(this.routes.COMPANIES_MODULEGROUP, { companygroupId: uuid });
  }
}

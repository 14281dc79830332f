import { Component, derived, inject } from '@app/kit';
import '@app/shared/ordering/list-order-filter.service';
import type { AppComponent } from '@app/shell/app/app.component';
import { Qanda, type Board } from '../questions.models';
import './board-list-item.component';
import type { QuestionsModuleComponent } from './questions-module.component';

@Component({
  selector: 'txQandaModuleList',
  require: { txApp: '^^txApp', txQandaModule: '^^txQandaModule' },
  template: `
    <div class="tx-list-screen" tx-scroll-container>
      <tx-search ng-model="$ctrl.search"></tx-search>
      <div class="tx-page">
        <div class="tx-list" ng-if="$ctrl.found().length > 0">
          <tx-qanda-list-item
            ng-repeat="qanda in $ctrl.found() track by qanda.id"
            qanda="qanda"
          ></tx-qanda-list-item>
        </div>
        <tx-records-notice
          ng-if="$ctrl.found().length === 0"
          of="$ctrl.txQandaModule.records"
          list="boards"
          empty="QANDA_NO_RESULTS"
        ></tx-records-notice>
      </div>
    </div>
  `,
})
export class QuestionsModuleListComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  txQandaModule!: QuestionsModuleComponent;
  search = '';

  private readonly boards = inject(Qanda).cache;
  private readonly order = inject('$txListOrderFilter');

  readonly found = derived(
    () => [this.getQandas(), this.search.toLowerCase()],
    (boards, text) => boards.filter(({ name }) => name.toLowerCase().includes(text)),
  );

  /** In the organiser's order. */
  getQandas(): readonly Board[] {
    const { display, qandas, qanda_ordering } = this.txQandaModule.getQandaModule()!;
    const isAll = display === 'all' || display === 'unlinked';
    const boards = this.boards.query(isAll ? { app: this.txApp.getUrlName() } : qandas);
    return this.order.order(boards, qanda_ordering);
  }
}

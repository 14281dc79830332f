import { Component, inject } from '@app/kit';
import '@app/shared/ordering/list-order-filter.service';
import { searchedList } from '@app/shared/search/searched-list';
import '@app/shared/search/searched-list.component';
import type { AppComponent } from '@app/shell/app/app.component';
import { Qanda, type Board } from '../questions.models';
import './board-list-item.component';
import type { QuestionsModuleComponent } from './questions-module.component';

@Component({
  selector: 'txQandaModuleList',
  require: { txApp: '^^txApp', txQandaModule: '^^txQandaModule' },
  template: `
    <tx-searched-list
      list="$ctrl.list"
      of="$ctrl.txQandaModule.records"
      name="boards"
      empty="QANDA_NO_RESULTS"
    >
      <div class="tx-list">
        <tx-qanda-list-item
          ng-repeat="qanda in $ctrl.list.found() track by qanda.id"
          qanda="qanda"
        ></tx-qanda-list-item>
      </div>
    </tx-searched-list>
  `,
})
export class QuestionsModuleListComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  txQandaModule!: QuestionsModuleComponent;

  private readonly boards = inject(Qanda).cache;
  private readonly order = inject('$txListOrderFilter');

  readonly list = searchedList(
    () => this.getQandas(),
    ({ name }) => [name],
  );

  /** In the organiser's order. */
  getQandas(): readonly Board[] {
    const { display, qandas, qanda_ordering } = this.txQandaModule.getQandaModule()!;
    const isAll = display === 'all' || display === 'unlinked';
    const boards = this.boards.query(isAll ? { app: this.txApp.getUrlName() } : qandas);
    return this.order.order(boards, qanda_ordering);
  }
}

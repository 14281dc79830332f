import { Component, inject } from '@app/kit';
import { moduleRecords } from '@app/data/loading/records';
import '@app/shared/ordering/list-order-filter.service';
import '@app/shared/records/records-notice.component';
import { searchedList } from '@app/shared/search/searched-list';
import '@app/shared/search/searched-list.component';
import '../booth-row/booth-row.component';
import { $txInfobooth, $txInfoboothModule, type BoothRecord } from '../infobooths.models';

/** The booths of a module, with a search over them. */
@Component({
  selector: 'txInfoboothModule',
  template: `
    <tx-records-notice of="$ctrl.records"></tx-records-notice>
    <tx-searched-list
      ng-if="$ctrl.getInfoboothModule()"
      list="$ctrl.list"
      of="$ctrl.records"
      name="booths"
      empty="NO_DATA"
      nothing-found="NO_DATA"
    >
      <div class="tx-list">
        <tx-infobooth-list-item
          ng-repeat="booth in $ctrl.list.found() track by booth.id"
          infobooth="booth"
        ></tx-infobooth-list-item>
      </div>
    </tx-searched-list>
  `,
})
export class InfoboothModuleComponent {
  private readonly booths = inject($txInfobooth).cache;
  private readonly fetcher = inject('$txInfoboothService');
  private readonly order = inject('$txListOrderFilter');

  readonly records = moduleRecords($txInfoboothModule, {
    booths: (app) => this.fetcher.fetchInfobooths(app),
  });
  readonly list = searchedList(
    () => this.getBooths(),
    ({ title }) => [title],
  );

  getInfoboothModule() {
    return this.records.record;
  }

  getBooths(): readonly BoothRecord[] {
    const { infobooth_ordering, infobooths } = this.getInfoboothModule()!;
    return this.order.order(this.booths.query(infobooths), infobooth_ordering);
  }
}

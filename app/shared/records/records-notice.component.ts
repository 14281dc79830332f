import type { ListState, Records, RecordState } from '@app/data/loading/records';
import { Component } from '@app/kit';
import './module-failed.component';

/**
 * What a screen says in place of its content: it loads, it failed and RETRY asks again, or there is nothing.
 *
 *   <tx-records-notice of="$ctrl.records"></tx-records-notice>
 *   <tx-records-notice of="$ctrl.records" list="boards" empty="QANDA_NO_RESULTS" ng-if="$ctrl.found().length === 0">
 *
 * The first stands for the record itself, and is gone once that shows; the second for a list without rows.
 */
@Component({
  selector: 'txRecordsNotice',
  inputs: { of: '<', list: '@?', empty: '@?' },
  template: `
    <div class="tx-progress" role="status" ng-if="$ctrl.state === 'loading'">
      <span class="tx-visually-hidden" translate="SHARED_LOADING_CAPS"></span>
    </div>
    <tx-module-failed
      ng-if="$ctrl.state === 'failed'"
      on-retry="$ctrl.of.again()"
    ></tx-module-failed>
    <section class="tx-empty" ng-if="$ctrl.state === 'missing'">
      <tx-icon name="error_outline"></tx-icon>
      <h1 translate="ERR0R_404_MESSAGE"></h1>
      <button class="tx-button" type="button" ui-sref="app" translate="ERR0R_404_BUTTON"></button>
    </section>
    <p
      class="tx-empty"
      ng-if="$ctrl.state === 'loaded' && $ctrl.empty"
      translate="{{ $ctrl.empty }}"
    ></p>
  `,
  // The circle's margin stays inside: it would take the whole screen along, and that would move when the circle goes.
  style: 'tx-records-notice:has(> .tx-progress) { display: flow-root; }',
})
export class RecordsNoticeComponent {
  of!: Pick<Records, 'state' | 'again'> & Partial<Pick<Records, 'lists'>>;
  list?: string;
  empty?: string;

  get state(): RecordState | ListState {
    const { state, lists } = this.of;
    return state === 'shown' && this.list ? lists![this.list]! : state;
  }
}

import { Component, inject } from '@app/kit';
import type { Board } from '../questions.models';

/** A board's entry in a list. */
@Component({
  selector: 'txQandaListItem',
  inputs: { qanda: '<' },
  template: `
    <button
      class="tx-row"
      type="button"
      ng-click="$ctrl.openQanda()"
      tx-analytics
      tx-analytics-label="qanda_list_item"
      tx-analytics-label-value="{{ $ctrl.qanda.id }}"
      tx-analytics-on="click"
    >
      <span class="tx-round-icon"><tx-icon name="help"></tx-icon></span>
      <strong class="is-wide">{{ $ctrl.qanda.getTitle() }}</strong>
      <tx-icon name="chevron_right"></tx-icon>
    </button>
  `,
  style: 'tx-qanda-list-item { display: block; }',
})
export class BoardListItemComponent {
  qanda!: Board;
  private readonly $state = inject('$state');
  private readonly routes = inject('QandaRoutes');

  openQanda(): void {
    void this.$state.go(this.routes.QANDA, { qandaId: this.qanda.id });
  }
}

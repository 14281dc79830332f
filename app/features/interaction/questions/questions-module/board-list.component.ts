import { Component } from '@app/kit';
import type { Board } from '../questions.models';
import './board-list-item.component';

/** Boards whose questions show at once: those that a moderator looks through first are left out. */
@Component({
  selector: 'txQandaList',
  inputs: { qandas: '<' },
  template: `
    <tx-qanda-list-item
      ng-repeat="qanda in $ctrl.getQandas() track by qanda.id"
      ng-if="!qanda.isModerated()"
      qanda="qanda"
    ></tx-qanda-list-item>
  `,
})
export class BoardListComponent {
  qandas!: readonly Board[];

  getQandas(): readonly Board[] {
    return this.qandas;
  }
}

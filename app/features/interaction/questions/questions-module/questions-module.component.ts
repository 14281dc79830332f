import { Component, inject } from '@app/kit';
import { moduleRecords } from '@app/data/loading/records';
import '@app/shared/records/records-notice.component';
import { QandaModule, type QandaModuleRecord } from '../questions.models';
import './questions-module-list.component';

/** The boards of a module. */
@Component({
  selector: 'txQandaModule',
  template: `
    <tx-records-notice of="$ctrl.records"></tx-records-notice>
    <tx-qanda-module-list ng-if="$ctrl.getQandaModule()"></tx-qanda-module-list>
  `,
})
export class QuestionsModuleComponent {
  private readonly fetcher = inject('$txQandaService');
  readonly records = moduleRecords(QandaModule, {
    boards: (app) => this.fetcher.fetchQandas(app),
  });

  getQandaModule(): QandaModuleRecord | undefined {
    return this.records.record;
  }
}

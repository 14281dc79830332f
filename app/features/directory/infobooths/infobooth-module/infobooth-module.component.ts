import { Component, derived, inject } from '@app/kit';
import { moduleRecords } from '@app/data/loading/records';
import '@app/shared/ordering/list-order-filter.service';
import '@app/shared/records/records-notice.component';
import { keptSearch } from '@app/shared/search/kept-search';
import { searchOver } from '@app/shared/search/search-text';
import '../booth-row/booth-row.component';
import { $txInfobooth, $txInfoboothModule, type BoothRecord } from '../infobooths.models';
import template from './infobooth-module.component.html';

const searched = searchOver(({ title }: BoothRecord) => [title]);

/** The booths of a module, with a search over them. */
@Component({ selector: 'txInfoboothModule', template })
export class InfoboothModuleComponent {
  readonly search = keptSearch();

  private readonly booths = inject($txInfobooth).cache;
  private readonly fetcher = inject('$txInfoboothService');
  private readonly order = inject('$txListOrderFilter');

  readonly records = moduleRecords($txInfoboothModule, {
    booths: (app) => this.fetcher.fetchInfobooths(app),
  });
  readonly found = derived(
    () => [this.getBooths(), this.search.text],
    (booths, text) => booths.filter(searched(text)),
  );

  getInfoboothModule() {
    return this.records.record;
  }

  getBooths(): readonly BoothRecord[] {
    const { infobooth_ordering, infobooths } = this.getInfoboothModule()!;
    return this.order.order(this.booths.query(infobooths), infobooth_ordering);
  }
}

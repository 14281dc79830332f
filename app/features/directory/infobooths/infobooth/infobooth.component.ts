import { Component, inject } from '@app/kit';
import { singleRecord } from '@app/data/loading/records';
import '@app/features/agenda/maps';
import '@app/shared/content/compile-html.directive';
import '@app/shared/records/records-notice.component';
import '../booth-row/booth-row.component';
import { $txInfobooth, type BoothRecord } from '../infobooths.models';
import template from './infobooth.component.html';
import style from './infobooth.component.css';

/** A booth's page: what the organisers tell, where it is, and booths to go on to. */
@Component({ selector: 'txInfobooth', template, style })
export class InfoboothComponent {
  private readonly booths = inject($txInfobooth).cache;
  private readonly maps = inject('$txMapService');
  private readonly navigation = inject('$txNavigation');

  readonly infoboothId = inject('$uiRouterGlobals').params['infoboothId'] as string;
  readonly records = singleRecord($txInfobooth, this.infoboothId, {
    maps: (app) => this.maps.fetchMaps(app),
  });

  $onInit(): void {
    this.navigation.stamp();
  }

  getInfobooth(): BoothRecord | undefined {
    return this.records.record;
  }

  getRelated(): readonly BoothRecord[] {
    return this.booths.query(this.getInfobooth()?.more ?? []);
  }
}

import { Component } from '@app/kit';
import type { VenueMap } from '../maps.models';

/** Stands around the entries of maps, and says when there are no maps. */
@Component({
  selector: 'txMapsList',
  inputs: { maps: '<' },
  transclude: true,
  template: `
    <p class="tx-card" ng-if="$ctrl.maps.length === 0" translate="NO_DATA"></p>
    <div ng-transclude></div>
  `,
})
export class MapsListComponent {
  maps!: readonly VenueMap[];
}

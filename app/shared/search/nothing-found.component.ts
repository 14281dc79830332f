import { Component, inject } from '@app/kit';
import type { TranslationKey } from '@app/shared/languages/languages';

/**
 * Says that a search has found nothing, also to those who hear the page: it is there from the start, and what comes into
 * it is read.
 *
 *   <tx-nothing-found when="$ctrl.found().length === 0" text="PEOPLE_NO_RESULTS"></tx-nothing-found>
 */
@Component({
  selector: 'txNothingFound',
  inputs: { when: '<', text: '@?' },
  transclude: true,
  template: `
    <section class="tx-empty" ng-if="$ctrl.when">
      <tx-icon name="search"></tx-icon>
      <p translate="{{ $ctrl.text || 'NO_SEARCH_RESULTS' }}"></p>
      <ng-transclude></ng-transclude>
    </section>
  `,
  // While it says nothing it takes no row of its own. Out of sight it would not be read.
  style: `
    tx-nothing-found:not(:has(> *)) {
      position: absolute;
    }

    tx-nothing-found ng-transclude {
      display: contents;
    }
  `,
})
export class NothingFoundComponent {
  when!: boolean;
  text?: TranslationKey;

  constructor() {
    inject('$element')[0]!.setAttribute('role', 'status');
  }
}

import type { Records } from '@app/data/loading/records';
import { Component } from '@app/kit';
import type { TranslationKey } from '@app/shared/languages/languages';
import '@app/shared/records/records-notice.component';
import type { SearchedList } from './searched-list';

/**
 * A screen that is a list with a search. What stands inside shows below the field:
 *
 *   <tx-searched-list list="$ctrl.list" of="$ctrl.records" name="boards" empty="QANDA_NO_RESULTS">
 *     <div class="tx-list">
 *       <tx-qanda-list-item ng-repeat="qanda in $ctrl.list.found() track by qanda.id" qanda="qanda">
 *
 * `of`, `name` and `empty` are those of `<tx-records-notice>`, for a list without records. `nothing-found` is for
 * screens with a text of their own.
 */
@Component({
  selector: 'txSearchedList',
  inputs: { list: '<', of: '<?', name: '@?', empty: '@?', nothingFound: '@?', heading: '@?' },
  transclude: true,
  template: `
    <div class="tx-list-screen" tx-scroll-container>
      <tx-search ng-model="$ctrl.list.text"></tx-search>
      <div class="tx-page">
        <h1 ng-if="$ctrl.heading" translate="{{ $ctrl.heading }}"></h1>
        <tx-records-notice
          ng-if="$ctrl.of && $ctrl.list.all().length === 0"
          of="$ctrl.of"
          list="{{ $ctrl.name }}"
          empty="{{ $ctrl.empty }}"
        ></tx-records-notice>
        <tx-nothing-found
          when="$ctrl.isNothingFound()"
          text="{{ $ctrl.nothingFound }}"
        ></tx-nothing-found>
        <ng-transclude></ng-transclude>
      </div>
    </div>
  `,
  style: `
    tx-searched-list,
    tx-searched-list > .tx-list-screen > .tx-page > ng-transclude {
      display: contents;
    }

    tx-searched-list .tx-list:not(:has(> *)) {
      display: none;
    }
  `,
})
export class SearchedListComponent {
  list!: SearchedList;
  /** Absent where nothing is asked for: the list is what the caches hold. */
  of?: Records;
  name?: string;
  empty?: TranslationKey;
  nothingFound?: TranslationKey;
  heading?: TranslationKey;

  isNothingFound(): boolean {
    const { list, of } = this;
    return list.found().length === 0 && (!of || list.all().length > 0);
  }
}

import { Component, inject } from '@app/kit';
import style from './search.component.css';
import template from './search.component.html';

/**
 * The search field above a list: `<tx-search ng-model="$ctrl.search" ng-change="$ctrl.filter()">`. What
 * stands inside the element shows beside the field.
 */
@Component({
  selector: 'txSearch',
  template,
  style,
  transclude: true,
  inputs: { ngModel: '=?', ngChange: '&' },
})
export class ListSearchComponent {
  ngModel?: string;
  ngChange!: () => void;

  private readonly host = inject('$element')[0]!;

  constructor() {
    inject('$scope').$watch(
      () => this.ngModel,
      () => this.ngChange(),
    );
  }

  /** The field stays above a list that was scrolled: what is found shows from its first row. */
  onType(): void {
    const list = this.host.closest('.tx-list-screen');
    if (list) list.scrollTop = 0;
  }
}

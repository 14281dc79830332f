import { Component } from '@app/kit';

/** Shows its content, or while `loading` is true that more is to come: in the same room, so that nothing moves. */
@Component({
  selector: 'txLoadableContainer',
  template: `
    <div ng-class="{ 'is-loading': $ctrl.isLoading() }" ng-transclude></div>
    <div
      ng-if="$ctrl.isLoading()"
      class="tx-progress"
      role="status"
      aria-label="{{ 'SHARED_LOADING_CAPS' | translate }}"
    ></div>
  `,
  transclude: true,
  inputs: { loading: '<' },
})
export class LoadableContainerComponent {
  loading?: boolean;

  isLoading(): boolean {
    return this.loading === true;
  }
}

import { Component, inject } from '@app/kit';

/** Says that something could not be had, and tries again: the whole screen, unless told otherwise. */
@Component({
  selector: 'txModuleFailed',
  inputs: { onRetry: '&?' },
  template: `
    <section class="tx-empty" role="alert">
      <tx-icon name="cloud_off"></tx-icon>
      <p translate="ERROR_APP_FAILED_TO_LOAD_B"></p>
      <button
        class="tx-button"
        type="button"
        ng-click="$ctrl.retry()"
        translate="ERROR_APP_FAILED_RETRY"
      ></button>
    </section>
  `,
})
export class ModuleFailedComponent {
  onRetry?: () => void;
  private readonly $state = inject('$state');

  retry(): void {
    if (this.onRetry) this.onRetry();
    else void this.$state.reload(this.$state.current.name);
  }
}

import { Component, inject } from '@app/kit';

/** Says that a module's page could not be had, and tries again. */
@Component({
  selector: 'txModuleFailed',
  template: `
    <section class="tx-empty" role="alert">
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
  private readonly $state = inject('$state');

  retry(): void {
    void this.$state.reload(this.$state.current.name);
  }
}

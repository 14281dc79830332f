import { Component, inject } from '@app/kit';
import '@app/shell/errors/failures.service';
import { TosDialogService } from '../tos-dialog.service';

/** The way to the terms at the foot of the menu. */
@Component({
  selector: 'txSidebarLeftTos',
  template: `<button class="tx-button is-quiet tx-small" type="button" ng-click="$ctrl.onClick()">
    Terms &amp; Conditions
  </button>`,
  style: 'tx-sidebar-left-tos { display: grid; justify-items: center; }',
})
export class SidebarLeftTosComponent {
  private readonly dialog = inject(TosDialogService);
  private readonly failures = inject('$txFailures');

  onClick(): void {
    this.dialog.show().catch((failure: unknown) => this.failures.tell(failure));
  }
}

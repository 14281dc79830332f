import { Component } from '@app/kit';

/** The closing button in a dialog's head: `<tx-dialog-close ng-click="$ctrl.dialog.close()">`. */
@Component({
  selector: 'txDialogClose',
  template: `
    <button type="button" class="tx-icon-button" aria-label="{{ 'CLOSE' | translate }}">
      <tx-icon name="close"></tx-icon>
    </button>
  `,
})
export class DialogCloseComponent {}

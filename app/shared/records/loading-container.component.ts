import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '../languages/translate.pipe';

/** What an Angular screen shows while its data loads. */
@Component({
  selector: 'tx-ng2-loading-container',
  imports: [TranslatePipe],
  template: `<div
    class="tx-progress"
    role="status"
    [attr.aria-label]="'SHARED_LOADING_CAPS' | translate"
  ></div>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingContainerComponent {}

import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What a screen of the newer layer shows while its data loads. */
@Component({
  selector: 'tx-ng2-loading-container',
  template: '<div class="tx-progress" role="status" aria-label="Loading"></div>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoadingContainerComponent {}

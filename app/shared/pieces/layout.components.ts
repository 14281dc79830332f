import { Component } from '@app/kit';

/** A remark below what it belongs to. */
@Component({
  selector: 'txHint',
  template: '<small class="tx-soft" ng-transclude></small>',
  transclude: true,
})
export class HintComponent {}

/** Covers the page with what stands in it. */
@Component({
  selector: 'txFullscreen',
  template: '<div ng-transclude></div>',
  transclude: true,
  style: `
    tx-fullscreen {
      position: fixed;
      inset: 0;
      z-index: 5;
      > div { height: 100%; }
    }
  `,
})
export class FullscreenComponent {}

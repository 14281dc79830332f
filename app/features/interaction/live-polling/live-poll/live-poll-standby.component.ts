import { Component, inject } from '@app/kit';
import '@app/shared/content/compile-html.directive';
import '@app/features/interaction/surveys';
import type { AppComponent } from '@app/shell/app/app.component';

/** A page of the presenter's, with the way home. */
@Component({
  selector: 'txLivePollStandby',
  inputs: { message: '<' },
  require: { txApp: '^^txApp' },
  template: `
    <div class="tx-card tx-poll-page">
      <div class="message" compile-html="$ctrl.message" from-organiser></div>
      <tx-live-poll-button icon="chevron_left" ng-click="$ctrl.goHome()">
        {{ 'BACK_TO_HOMEPAGE' | translate }}
      </tx-live-poll-button>
    </div>
  `,
})
export class LivePollStandbyComponent {
  message!: string;
  txApp!: Pick<AppComponent, 'getApp' | 'goHome'>;
  private readonly $state = inject('$state');

  goHome(): void {
    if (this.txApp.getApp()?.homepage) this.txApp.goHome();
    else void this.$state.go('^');
  }
}

/** A round button with its name below. */
@Component({
  selector: 'txLivePollButton',
  inputs: { icon: '@' },
  transclude: true,
  template: `
    <button type="button">
      <span class="tx-round-icon"><tx-icon name="{{ $ctrl.icon }}"></tx-icon></span>
      <span ng-transclude></span>
    </button>
  `,
})
export class LivePollButtonComponent {
  icon!: string;
}

import { Component, inject } from '@app/kit';
import './notifications-banner.service';
import type { BannerMessage } from './notifications-banner.service';
import style from './notifications-banner.component.css';

/** Leads to what waits for the attendee. */
@Component({
  selector: 'txNotificationsBanner',
  template: `
    <div role="status" ng-class="{ 'is-open': $ctrl.getNotifications().length > 0 }">
      <div class="bar" ng-if="$ctrl.hasOpened">
        <button class="tx-row" type="button" ng-click="$ctrl.onClick()">
          <tx-icon name="notifications"></tx-icon>
          <span class="is-wide" translate="MEETINGS_NOTIFICATIONS"></span>
        </button>
        <button class="tx-icon-button" type="button" ng-click="$ctrl.onDismiss()">
          <tx-icon name="close"></tx-icon>
          <span class="tx-visually-hidden" translate="CLOSE"></span>
        </button>
      </div>
    </div>
  `,
  style,
})
export class NotificationsBannerComponent {
  /** From then on its content stays, so that the bar can fold. */
  hasOpened = false;
  private readonly banner = inject('$txNotificationsBanner');

  $doCheck(): void {
    this.hasOpened ||= this.banner.messages.size > 0;
  }

  getNotifications(): BannerMessage[] {
    return [...this.banner.messages.values()];
  }

  onClick(): void {
    this.getNotifications()[0]?.onClick();
    this.banner.dismissAll();
  }

  onDismiss(): void {
    this.banner.dismissAll();
  }
}

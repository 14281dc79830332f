import { Component, inject } from '@app/kit';
import { withScreen } from '@app/shared/navigation/with-screen';
import './notifications-banner.service';
import type { BannerMessage } from './notifications-banner.service';
import style from './notifications-banner.component.css';

/** Leads to what waits for the attendee. Where a screen stands already, the bar comes with the next one. */
@Component({
  selector: 'txNotificationsBanner',
  template: `
    <div role="status">
      <div class="bar" ng-if="$ctrl.hasPlace()">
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
  readonly hasPlace = withScreen(() => this.banner.messages.size > 0);
  private readonly banner = inject('$txNotificationsBanner');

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

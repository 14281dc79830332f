import { Component, inject, lifetime } from '@app/kit';
import { withScreen } from '@app/shared/navigation/with-screen';
import './notifications-banner.service';
import type { BannerMessage } from './notifications-banner.service';
import style from './notifications-banner.component.css';

/** How long the bar may cover a screen, in milliseconds. */
const VISIT = 8000;

/**
 * Leads to what waits for the attendee. Where a screen stands already, the bar covers its upper end for a while, and comes
 * back with the next one.
 */
@Component({
  selector: 'txNotificationsBanner',
  template: `
    <div role="status" ng-class="{ 'is-late': $ctrl.isLate }">
      <div class="bar" ng-if="$ctrl.getNotifications().length > 0 && !$ctrl.isGone">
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
  isLate = false;
  isGone = false;
  private readonly banner = inject('$txNotificationsBanner');
  private readonly life = lifetime();
  private readonly hasPlace = withScreen(() => this.banner.messages.size > 0);

  $doCheck(): void {
    const isLate = !this.hasPlace() && this.banner.messages.size > 0;
    if (isLate === this.isLate) return;
    this.isLate = isLate;
    this.isGone = false;
    if (isLate) this.life.after(VISIT, () => (this.isGone = this.isLate));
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

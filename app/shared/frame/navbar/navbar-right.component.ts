import type { Observable } from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import '@app/shared/people/person-icon.component';
import { SidebarRightService } from '../drawers/sidebars';
import { Screens } from '../screens';

/** The attendee's chats, alerts and own menu. */
@Component({
  selector: 'txNavbarRight',
  template: `
    <tx-navbar-feature
      class="navbar-right-chat"
      if-authed
      tx-if-limitations="chat"
      tx-icon="chat"
      tx-label="APP_SIDEBAR_RIGHT_MY_CHATS"
      tx-badge="$ctrl.chatsBadge"
      ng-click="$ctrl.onClickChat()"
    ></tx-navbar-feature>
    <tx-navbar-feature
      class="navbar-right-notifications"
      tx-icon="notifications"
      tx-label="APP_SIDEBAR_RIGHT_VIEW_ALERTS"
      tx-badge="$ctrl.alertsBadge"
      ng-click="$ctrl.onClickAlerts()"
    ></tx-navbar-feature>
    <tx-navbar-profile></tx-navbar-profile>
  `,
})
export class NavbarRightComponent {
  alertsBadge = 0;
  chatsBadge = 0;
  private readonly $state = inject('$state');
  private readonly $injector = inject('$injector');
  private readonly life = lifetime();

  $onInit(): void {
    this.count('$txAlertService', 'getBadge', (count) => (this.alertsBadge = count));
    this.count('$txChatService', 'getBadgeNumber', (count) => (this.chatsBadge = count));
  }

  onClickAlerts(): void {
    void this.$state.go(Screens.alerts);
  }

  onClickChat(): void {
    void this.$state.go(Screens.chats);
  }

  /** A page that is built without a feature counts nothing of it. */
  private count<Name extends string>(service: string, stream: Name, next: (count: number) => void) {
    if (!this.$injector.has(service)) return;
    const counter = this.$injector.get<Record<Name, () => Observable<number>>>(service);
    this.life.follow(counter[stream](), next);
  }
}

/** An icon with the number of what is new. */
@Component({
  selector: 'txNavbarFeature',
  inputs: { txIcon: '@', txLabel: '@', txBadge: '<' },
  template: `
    <button class="tx-icon-button" type="button">
      <tx-icon name="{{ $ctrl.txIcon }}"></tx-icon>
      <span class="tx-visually-hidden" translate="{{ $ctrl.txLabel }}"></span>
      <span class="tx-badge" ng-if="$ctrl.txBadge">{{ $ctrl.txBadge }}</span>
    </button>
  `,
})
export class NavbarFeatureComponent {
  txIcon!: string;
  /** The key of the button's name. */
  txLabel!: string;
  txBadge?: number;
}

/** Opens the attendee's own menu. */
@Component({
  selector: 'txNavbarProfile',
  template: `
    <button class="tx-icon-button" type="button" ng-click="$ctrl.menu.open()">
      <tx-icon name="person" ng-if="!$ctrl.getProfile()"></tx-icon>
      <tx-person-icon-vd ng-if="$ctrl.getProfile()" person="$ctrl.getProfile()"></tx-person-icon-vd>
      <span class="tx-visually-hidden">{{
        'APP_SIDEBAR_RIGHT_MY_PROFILE' | unlessEnglish: 'Show Profile'
      }}</span>
    </button>
  `,
})
export class NavbarProfileComponent {
  readonly menu = inject(SidebarRightService);
  private readonly login = inject('$txAuthToken');

  getProfile() {
    return this.login.getPerson();
  }
}

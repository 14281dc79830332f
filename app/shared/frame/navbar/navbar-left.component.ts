import { Component, inject, lifetime } from '@app/kit';
import { SidebarLeftService } from '../drawers/sidebars';
import { needsMenu, type Shell } from '../shell';

/** Opens the menu. An event without one that was entered from a portal shows the way back instead. */
@Component({
  selector: 'txNavbarLeft',
  require: { txApp: '^txApp' },
  template: `
    <button
      id="navbar-left-button"
      class="tx-icon-button is-menu"
      type="button"
      ng-if="$ctrl.has_more_then_one"
      ng-click="$ctrl.menu.open()"
    >
      <tx-icon name="menu"></tx-icon>
      <span class="tx-visually-hidden" translate="SIDEBAR_LEFT_EXPAND_HINT"></span>
    </button>
    <button
      id="navbar-left-button"
      class="tx-icon-button"
      type="button"
      ng-if="!$ctrl.has_more_then_one && $ctrl.portal.getPortalCookie()"
      ng-click="$ctrl.portal.onClickPortalReturn()"
    >
      <tx-icon name="apps"></tx-icon>
      <span class="tx-visually-hidden"
        >Back to {{ $ctrl.portal.getPortalCookie().portal_name }}</span
      >
    </button>
    <tx-navbar-navigator></tx-navbar-navigator>
  `,
})
export class NavbarLeftComponent {
  txApp!: Shell;
  has_more_then_one = false;
  readonly menu = inject(SidebarLeftService);
  readonly portal = inject('portalService');
  private readonly life = lifetime();

  $onInit(): void {
    this.life.follow(
      this.txApp.modules!,
      (modules) => (this.has_more_then_one = needsMenu(modules)),
    );
  }
}

/** Back through the screens that the attendee has seen. */
@Component({
  selector: 'txNavbarNavigator',
  template: `
    <button
      class="tx-icon-button"
      type="button"
      ng-if="$ctrl.canGoBack()"
      ng-click="$ctrl.onClick()"
    >
      <tx-icon name="arrow_back"></tx-icon>
      <span
        class="tx-visually-hidden"
        translate="AGENDA_SESSION_NOTES_TAB_BUTTON_LABEL_BACK"
      ></span>
    </button>
  `,
})
export class NavbarNavigatorComponent {
  private readonly navigation = inject('$txNavigation');

  canGoBack(): boolean {
    return this.navigation.canGoBack();
  }

  onClick(): void {
    if (this.canGoBack()) this.navigation.back();
  }
}

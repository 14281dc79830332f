import { Component, inject } from '@app/kit';
import { SidebarLeftService } from '../drawers/sidebars';
import type { Shell } from '../shell';
import './sidebar-left-items.component';
import './sidebar-left-search.component';
import template from './sidebar-left-menu.component.html';

/** What the menu holds, wherever it stands. */
@Component({ selector: 'txSidebarLeftMenu', template })
export class SidebarLeftMenuComponent {}

/** The event's banner, or its name; it leads to the homepage. */
@Component({
  selector: 'txSidebarLeftBanner',
  require: { txApp: '^txApp' },
  template: `
    <button type="button" ng-click="$ctrl.goHome()">
      <img
        ng-if="$ctrl.getBannerImage()"
        img-cache
        loading="lazy"
        ic-src="{{ $ctrl.getBannerImage() }}"
        alt="{{ $ctrl.getName() }}"
      />
      <strong>{{ $ctrl.getName() }}</strong>
    </button>
  `,
})
export class SidebarLeftBannerComponent {
  txApp!: Shell;
  private readonly menu = inject(SidebarLeftService);

  getBannerImage(): string | null | undefined {
    return this.txApp.getTheme().banner_image;
  }

  getName(): string | undefined {
    return this.txApp.getApp()?.name;
  }

  goHome(): void {
    void this.menu.close();
    this.txApp.goHome();
  }
}

/** The site of those who make the app, unless the event wears no other name than its own. */
@Component({
  selector: 'txSidebarLeftTarvix',
  template: `<a
    class="tx-button is-quiet tx-small"
    ng-href="https://{{ $ctrl.site }}/"
    tx-if-limitations="whitelabelled"
    tx-if-limitations-invert
    >Powered by {{ $ctrl.site }}</a
  >`,
})
export class SidebarLeftTarvixComponent {
  readonly site = CONFIG.TARVIX_URL;
}

import { Component, inject } from '@app/kit';
import { SidebarLeftService } from '../drawers/sidebars';
import { Screens } from '../screens';
import type { Shell } from '../shell';

/** Searches everything in the event. */
@Component({
  selector: 'txSidebarLeftSearch',
  require: { txApp: '^txApp' },
  template: `
    <form role="search" autocomplete="off" ng-if="$ctrl.isEnabled()" ng-submit="$ctrl.onSubmit()">
      <tx-icon name="search"></tx-icon>
      <input
        class="tx-search-input"
        type="search"
        enterkeyhint="search"
        ng-model="$ctrl.search"
        aria-label="{{ 'SEARCH' | translate }}"
        placeholder="{{ 'SEARCH' | translate }}"
      />
    </form>
  `,
})
export class SidebarLeftSearchComponent {
  txApp!: Shell;
  search = '';
  private readonly $state = inject('$state');
  private readonly menu = inject(SidebarLeftService);

  isEnabled(): boolean {
    return !!this.txApp.getApp()?.allow_universal_search;
  }

  onSubmit(): void {
    void this.$state.go(Screens.search, { search: this.search });
    // On the search's own screen nothing else closes it.
    void this.menu.close();
  }
}

import { Component, inject } from '@app/kit';
import '@app/shell/errors/failures.service';
import { SidebarRightService } from '../drawers/sidebars';
import type { Shell } from '../shell';

/** Loads everything of the event again. */
@Component({
  selector: 'txSidebarRightRefresh',
  require: { txApp: '^txApp' },
  template: `
    <button
      class="tx-row tx-sidebar-right-refresh"
      type="button"
      ng-disabled="$ctrl.updating"
      ng-click="$ctrl.onClickUpdate()"
    >
      <tx-icon name="refresh" ng-class="{ 'is-turning': $ctrl.updating }"></tx-icon>
      <span class="align-language" translate="APP_SIDEBAR_RIGHT_REFRESH_APP"></span>
    </button>
  `,
})
export class SidebarRightRefreshComponent {
  txApp!: Shell;
  updating = false;
  private readonly $translate = inject('$translate');
  private readonly failures = inject('$txFailures');
  private readonly drawer = inject(SidebarRightService);
  private readonly loader = inject('$txBootstrapper');
  private readonly textOf = inject('unlessEnglishFilter');
  private readonly toast = inject('$txToast');

  async onClickUpdate(): Promise<void> {
    this.toast.notify(this.textOf('SIDEBAR_RIGHT_UPDATING_TOAST', 'Updating App'));
    this.updating = true;
    try {
      await this.loader.full(this.txApp.getApp()!.url_name);
      this.toast.notify(this.$translate.instant('SIDEBAR_RIGHT_UPDATED_TOAST'));
    } catch (failure) {
      this.failures.tell(failure);
    }
    this.updating = false;
    void this.drawer.close();
  }
}

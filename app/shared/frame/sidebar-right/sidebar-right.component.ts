import { Component, inject } from '@app/kit';
import '@app/shared/people/person-icon.component';
import '../drawers/drawer.directive';
import { SidebarRightService } from '../drawers/sidebars';
import './sidebar-right-items.component';
import './sidebar-right-refresh.component';
import template from './sidebar-right.component.html';
import style from './sidebar-right.component.css';

/** The commit and the branch that the page was built from: the build puts them in. */
declare const SOURCE: string;

/** The attendee's own menu. */
@Component({ selector: 'txSidebarRight', template, style })
export class SidebarRightComponent {
  readonly drawer = inject(SidebarRightService);
  readonly version = SOURCE.split('@', 2);
}

/** Who is signed in. */
@Component({
  selector: 'txSidebarRightToolbar',
  template: `
    <tx-person-icon-vd ng-if="$ctrl.getPerson()" person="$ctrl.getPerson()"></tx-person-icon-vd>
    <strong>{{ $ctrl.getPerson().getFullName() }}</strong>
    <button class="tx-icon-button" type="button" ng-click="$ctrl.onClickClose()">
      <tx-icon name="close"></tx-icon>
      <span class="tx-visually-hidden" translate="CLOSE"></span>
    </button>
  `,
})
export class SidebarRightToolbarComponent {
  private readonly drawer = inject(SidebarRightService);
  private readonly login = inject('$txAuthToken');

  getPerson() {
    return this.login.getPerson();
  }

  onClickClose(): void {
    void this.drawer.close();
  }
}

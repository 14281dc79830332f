import { fromEvent } from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import { Drawer } from '../../frame/drawers/drawer';
import '../../frame/drawers/drawer.directive';
import { ContrastService } from '../../theme/contrast.service';
import style from './collapsible-sidenav.component.css';

const PARTS = `
  <header ng-transclude="header"></header>
  <div class="content" ng-transclude="content"></div>
  <footer ng-transclude="footer"></footer>
`;

/** A menu that stands beside a wide page and can shrink to its icons; on a narrow one it is a drawer. */
@Component({
  selector: 'txCollapsibleSidenav',
  inputs: { sidenavId: '@' },
  transclude: {
    header: '?txCollapsibleSidenavHeader',
    content: '?txCollapsibleSidenavContent',
    footer: '?txCollapsibleSidenavFooter',
  },
  template: `
    <div
      id="{{ $ctrl.sidenavId }}"
      class="parts"
      ng-if="$ctrl.screen.matches"
      ng-class="{ 'sidenav-collapsed': $ctrl.isCollapsed() }"
    >
      ${PARTS}
    </div>
    <dialog
      id="{{ $ctrl.sidenavId }}"
      class="tx-drawer is-left"
      ng-if="!$ctrl.screen.matches"
      tx-drawer="$ctrl.drawer"
    >
      <div class="parts">${PARTS}</div>
    </dialog>
  `,
  style,
})
export class CollapsibleSidenavComponent {
  sidenavId?: string;
  readonly drawer = new Drawer();
  readonly screen = matchMedia('(min-width: 960px)');
  private collapsed = false;

  constructor() {
    // A digest follows each event that somebody listens to.
    lifetime().follow(fromEvent(this.screen, 'change'), () => undefined);
  }

  isCollapsed(): boolean {
    return this.screen.matches && this.collapsed;
  }

  toggleMenu(): void {
    if (this.screen.matches) this.collapsed = !this.collapsed;
    else void this.drawer.toggle();
  }
}

/** A row of it: its icon, and its label while the menu is not collapsed. */
@Component({
  selector: 'txCollapsibleSidenavItem',
  inputs: { icon: '@', selectedColor: '@', ariaLabel: '@', selected: '<?', onClick: '&?' },
  require: { menu: '^txCollapsibleSidenav' },
  transclude: true,
  template: `
    <button
      class="tx-row"
      type="button"
      aria-label="{{ $ctrl.ariaLabel }}"
      title="{{ $ctrl.menu.isCollapsed() ? $ctrl.ariaLabel : '' }}"
      ng-disabled="!$ctrl.onClick"
      ng-style="$ctrl.getStyle()"
      ng-click="$ctrl.onClick()"
    >
      <tx-icon name="{{ $ctrl.icon }}"></tx-icon>
      <span class="hide-if-collapsed" ng-transclude></span>
    </button>
  `,
})
export class CollapsibleSidenavItemComponent {
  icon!: string;
  selectedColor?: string;
  ariaLabel?: string;
  selected?: boolean;
  onClick?: () => void;
  menu!: CollapsibleSidenavComponent;
  private readonly contrast = inject(ContrastService);
  private readonly theme = inject('$txTheme');

  getStyle(): Record<string, string> {
    if (this.selected !== true) return {};
    const background = this.selectedColor || (this.theme.getColor('primary', '50').value ?? '');
    return { background, color: this.contrast.getContrast(background) };
  }
}

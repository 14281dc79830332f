import { fromEvent, map, startWith } from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import '../drawers/drawer.directive';
import { SidebarLeftService } from '../drawers/sidebars';
import { needsMenu, type Shell } from '../shell';
import './sidebar-left-menu.component';
import template from './sidebar-left.component.html';
import style from './sidebar-left.component.css';

/** The menu stands beside the content from here on; below, it is a drawer. */
const WIDE = '(min-width: 960px)';

/** The event's menu. */
@Component({ selector: 'txSidebarLeft', require: { txApp: '^txApp' }, template, style })
export class SidebarLeftComponent {
  txApp!: Shell;
  has_more_then_one = false;
  isWide = false;
  readonly drawer = inject(SidebarLeftService);
  private readonly life = lifetime();

  $onInit(): void {
    this.life.follow(
      this.txApp.modules!,
      (modules) => (this.has_more_then_one = needsMenu(modules)),
    );
    const screen = matchMedia(WIDE);
    const isWide$ = fromEvent<MediaQueryListEvent>(screen, 'change').pipe(
      startWith(screen),
      map(({ matches }) => matches),
    );
    this.life.follow(isWide$, (isWide) => (this.isWide = isWide));
  }
}

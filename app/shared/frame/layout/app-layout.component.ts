import { Component } from '@app/kit';
import type { Shell } from '../shell';
import template from './app-layout.component.html';
import style from './app-layout.component.css';

/** Puts the menu beside the content, the bar above it and the event's picture behind it. */
@Component({
  selector: 'txAppLayout',
  require: { txApp: '^txApp' },
  transclude: {
    header: '?txAppLayoutHeader',
    sidebar: '?txAppLayoutSidebar',
    body: '?txAppLayoutBody',
  },
  template,
  style,
})
export class AppLayoutComponent {
  txApp!: Shell;
}

import { Component, inject } from '@app/kit';
import { sizedImage } from '@app/shared/images/sized-image';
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
  private readonly element = inject('$element')[0]!;
  private picture?: string | null;

  $doCheck(): void {
    const { background_image: picture } = this.txApp.getTheme();
    if (picture === this.picture) return;
    this.picture = picture;
    this.element.style.setProperty('--tx-picture', picture ? toUrl(picture) : 'none');
  }
}

/** Whole: a relative address would be read from the style sheet's place. */
function toUrl(picture: string): string {
  const { href } = new URL(sizedImage(picture, 1920, 1080), document.baseURI);
  return `url(${JSON.stringify(href)})`;
}

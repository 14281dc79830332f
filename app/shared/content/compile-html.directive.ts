import type { IScope } from 'angular';
import { Directive, inject, later } from '@app/kit';
import '@app/shell/html/countdown-timer/countdown-timer.component';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import { cleanHtml, LIVE_ELEMENTS, RICH_TEXT } from './sanitizer';

/** Pictures within a text's own data, also where their markup itself is shown. */
const PICTURES = /(<|&lt;)img.*?(>|&gt;)/gi;

/**
 * `<div compile-html="$ctrl.session.description">` shows rich text. It is data, never a template: nothing
 * in it is evaluated. An empty text leaves what was there, so another record needs another element.
 */
@Directive({ selector: 'compileHtml' })
export class CompileHtmlDirective {
  private readonly $compile = inject('$compile');
  private readonly dialogs = later('$txDialog');
  private readonly element = inject('$element');
  private readonly links = later(UrlHandlerService);
  private readonly scope = inject('$scope');
  private contents?: IScope;

  constructor() {
    this.element.addClass(RICH_TEXT).on('click', (event) => this.followLink(event));
    const expression = inject('$attrs')['compileHtml'] as string;
    const text = (scope: IScope) => String(scope.$eval(expression) ?? '');
    this.scope.$watch(text, (html) => {
      if (html) this.show(html);
    });
  }

  private followLink(event: JQueryEventObject): void {
    const link = (event.target as Element).closest('a[href]');
    if (!link) return;
    event.preventDefault();
    this.dialogs().closeOpenDialog();
    this.links().open(link.getAttribute('href'));
  }

  private show(html: string): void {
    const text = html.includes('data:image') ? html.replace(PICTURES, '') : html;
    this.contents?.$destroy();
    this.contents = this.scope.$new();
    const host = this.element[0]!;
    host.innerHTML = cleanHtml(text);
    for (const found of host.querySelectorAll(LIVE_ELEMENTS.join())) {
      const live = document.createElement(found.localName);
      found.replaceWith(live);
      this.$compile(live)(this.contents);
    }
  }
}

import type { IScope } from 'angular';
import { People } from '@app/data/people/people.models';
import { parseAddress } from '@app/data/requests/addresses';
import { Directive, inject, later } from '@app/kit';
import '@app/shell/html/countdown-timer/countdown-timer.component';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import { adoptStyles } from './own-styles';
import { dropForeignMedia, LIVE_ELEMENTS, readRichText, RICH_TEXT, type Author } from './sanitizer';
import { sendInBrowser } from './sent-form';

/** Pictures within a text's own data, also where their markup itself is shown. */
const PICTURES = /(<|&lt;)img.*?(>|&gt;)/gi;

let places = 0;

/**
 * `<div compile-html="$ctrl.person.about">` shows rich text. It is data, never a template: nothing in it is
 * evaluated.
 *
 * `<div compile-html="$ctrl.session.description" from-organiser>` keeps an organiser's styles, frames and forms. Put
 * it only where attendees cannot write.
 */
@Directive({ selector: 'compileHtml' })
export class CompileHtmlDirective {
  private readonly $compile = inject('$compile');
  private readonly api = later('TarvixApi');
  private readonly dialogs = later('$txDialog');
  private readonly element = inject('$element');
  private readonly links = later(UrlHandlerService);
  private readonly people = later(People);
  private readonly scope = inject('$scope');
  private readonly place = `${RICH_TEXT}-${++places}`;
  private readonly author: Author;
  private contents?: IScope;
  private dropStyles = (): void => undefined;

  constructor() {
    this.element.addClass(`${RICH_TEXT} ${this.place}`);
    this.element.on('click', (event) => this.followLink(event));
    this.element.on('submit', (event) => {
      const form = event.target as HTMLFormElement;
      const { submitter } = event as unknown as SubmitEvent;
      // A form that names no receiver would send its fields to this page.
      const hasReceiver = !!form.getAttribute('action');
      if (!hasReceiver || sendInBrowser(form, submitter)) event.preventDefault();
    });
    const attributes = inject('$attrs');
    this.author = 'fromOrganiser' in attributes ? 'organiser' : 'attendee';
    const expression = attributes['compileHtml'] as string;
    this.scope.$on('$destroy', () => this.dropStyles());
    const text = (scope: IScope) => String(scope.$eval(expression) ?? '');
    this.scope.$watch(text, (html) => {
      if (html || this.contents) this.show(html);
    });
  }

  private followLink(event: JQueryEventObject): void {
    // Parts of drawings and of maps are links, too.
    const link = (event.target as Element).closest('a, area');
    if (!link) return;
    event.preventDefault();
    const address = link.getAttribute('href') ?? link.getAttribute('xlink:href');
    if (!address) return;
    if (address.startsWith('#')) {
      document.getElementById(address.slice(1))?.scrollIntoView();
      return;
    }
    this.dialogs().closeOpenDialog();
    this.links().open(address);
  }

  private show(html: string): void {
    const text = html.includes('data:image') ? html.replace(PICTURES, '') : html;
    this.contents?.$destroy();
    this.contents = this.scope.$new();
    const host = this.element[0]!;
    const { content, styles } = readRichText(text, this.author);
    if (this.author === 'attendee') dropForeignMedia(content, (name) => this.isOurs(name));
    this.dropStyles();
    this.dropStyles = adoptStyles(`.${this.place}`, styles);
    host.replaceChildren(content);
    for (const found of host.querySelectorAll(LIVE_ELEMENTS.join())) {
      const live = document.createElement(found.localName);
      found.replaceWith(live);
      this.$compile(live)(this.contents);
    }
  }

  /** The page's, the API's, and where people's own pictures lie. */
  private isOurs(host: string): boolean {
    const isThere = (address: string | null) => !!address && parseAddress(address)?.host === host;
    if (host === location.host || isThere(this.api().getApiUrl())) return true;
    const people = this.people().cache.query();
    return people.some(({ app_picture, picture }) => isThere(app_picture) || isThere(picture));
  }
}

import { Directive, inject } from '@app/kit';
import { UrlHandlerService } from './url-handler.service';

/**
 * Every link in an AngularJS template opens through the URL handler. Where the screen handles the
 * click itself, the link carries `disable-url-handler`.
 */
@Directive({ selector: 'href' })
export class HrefDirective {
  private readonly dialogs = inject('$txDialog');
  private readonly element = inject('$element');
  private readonly links = inject(UrlHandlerService);

  constructor() {
    this.element.on('click', (event) => this.open(event));
  }

  private open(event: JQueryEventObject): void {
    if (event.isDefaultPrevented() || this.element[0]!.hasAttribute('disable-url-handler')) return;
    event.preventDefault();
    this.dialogs.closeOpenDialog();
    this.links.open(this.element.attr('href'));
  }
}

/** The same for links whose address is filled in later. */
@Directive({ selector: 'ngHref' })
export class NgHrefDirective extends HrefDirective {}

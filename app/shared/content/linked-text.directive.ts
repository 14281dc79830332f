import { find } from 'linkifyjs';
import { Directive, inject, later } from '@app/kit';
import { isWebAddress } from '@app/data/requests/addresses';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';

/** `<p tx-linked-text="$ctrl.post.text">` shows typed text as it is; web addresses in it are links. */
@Directive({ selector: 'txLinkedText' })
export class LinkedTextDirective {
  private readonly element = inject('$element')[0]!;
  private readonly links = later(UrlHandlerService);

  constructor() {
    const expression = inject('$attrs')['txLinkedText'] as string;
    inject('$scope').$watch(expression, (text?: string) =>
      this.element.replaceChildren(...withLinks(text ?? '')),
    );
    this.element.addEventListener('click', (event) => {
      const link = (event.target as Element).closest('a');
      if (!link) return;
      event.preventDefault();
      this.links().open(link.href);
    });
  }
}

function withLinks(text: string): (Node | string)[] {
  const nodes: (Node | string)[] = [];
  let end = 0;
  for (const found of find(text, 'url', { defaultProtocol: 'https' })) {
    if (!isWebAddress(found.href)) continue;
    const link = document.createElement('a');
    Object.assign(link, { href: found.href, target: '_system', rel: 'noopener' });
    link.textContent = found.value;
    nodes.push(text.slice(end, found.start), link);
    end = found.end;
  }
  return [...nodes, text.slice(end)];
}

import { attributesModule, h, init, styleModule, type VNode } from 'snabbdom';
import { Component, inject } from '@app/kit';
import type { AnalyticsDirective } from '@app/shell/analytics/analytics.directive';
import type { AppComponent } from '@app/shell/app/app.component';
import { readLink } from '@app/shell/links/link-address';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import type { ListedDocument } from '../documents.models';
import { documentIcon } from './document-icon';
import style from './document-cards.component.css';
import './document-icon.component';

const patch = init([attributesModule, styleModule]);

/** Documents that open with one tap; those for other languages are left out. */
@Component({
  selector: 'txDocumentsListBeta',
  inputs: { documents: '<', search: '<?' },
  require: { txApp: '^^txApp', analytics: '?^^txAnalytics' },
  style,
})
export class DocumentCardsComponent {
  documents?: readonly ListedDocument[];
  /** A list with a search also says when nothing is found. */
  search?: string;
  txApp!: Pick<AppComponent, 'getUrlName'>;
  analytics?: AnalyticsDirective;

  private readonly $translate = inject('$translate');
  private readonly host = inject('$element')[0]!;
  private readonly languages = inject('i18nService');
  private readonly links = inject(UrlHandlerService);
  private tree?: VNode | Element;

  $onInit(): void {
    this.tree = this.host.appendChild(document.createElement('div'));
    this.host.addEventListener('click', (event) => this.onClick(event));
    this.draw();
  }

  $onChanges(): void {
    this.draw();
  }

  private draw(): void {
    if (!this.tree) return;
    const cards = this.getShown().map(card);
    const isNothingFound = this.search !== undefined && cards.length === 0;
    const content = isNothingFound
      ? h('section.tx-empty', [
          h('tx-icon', { attrs: { name: 'search' } }),
          h('p', this.$translate.instant('DOCUMENTS_NO_RESULTS')),
        ])
      : h('ul.tx-list', cards);
    this.tree = patch(this.tree, h('div', [content]));
  }

  private getShown(): ListedDocument[] {
    const language = this.languages.getLanguage(this.txApp.getUrlName());
    const text = (this.search ?? '').toLowerCase();
    return (this.documents ?? []).filter(
      ({ available_languages: codes, name }) =>
        (!codes?.length || codes.includes(language!)) && name.toLowerCase().includes(text),
    );
  }

  /** One listener for all cards. A new tab would lack what the link handler adds. */
  private onClick(event: Event): void {
    const link = (event.target as Element).closest('a');
    const opened = this.documents?.find(({ id }) => link?.classList.contains(`document-${id}`));
    if (!opened) return;
    event.preventDefault();
    this.analytics?.createAnalytics({
      label: 'document_list_item',
      label_value: opened.id,
      event: 'CLICK',
      parent: this.analytics.getAnalytics(),
    });
    this.links.open(opened.link);
  }
}

function card(document: ListedDocument): VNode {
  const { id, link, name, mimetype } = document;
  const type = shortType(mimetype);
  return h('li', { key: id }, [
    h(`a.tx-row.document-${id}`, { attrs: { href: readLink(link) ?? false } }, [
      documentIcon(document),
      h('span.is-wide', [
        h('strong', [h('bdi', name)]),
        type ? h('small.tx-soft', type) : undefined,
      ]),
    ]),
  ]);
}

/** "PDF", "PNG": a short type names itself. For the others there is the icon, and a page needs no word. */
function shortType(mimetype?: string): string | undefined {
  return /^\w+\/(?!html)(\w{2,4})$/.exec(mimetype ?? '')?.[1]!.toUpperCase();
}

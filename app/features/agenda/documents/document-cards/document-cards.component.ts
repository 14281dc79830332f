import { h, type VNode } from 'snabbdom';
import { Component, inject } from '@app/kit';
import '@app/shared/lists/long-list.component';
import type { TranslationKey } from '@app/shared/languages/languages';
import type { AnalyticsDirective } from '@app/shell/analytics/analytics.directive';
import type { AppComponent } from '@app/shell/app/app.component';
import { readLink } from '@app/shell/links/link-address';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import type { ListedDocument } from '../documents.models';
import { documentsIn } from '../documents.service';
import { documentIcon } from './document-icon';
import style from './document-cards.component.css';
import './document-icon.component';

/** Documents that open with one tap; those for other languages are left out. */
@Component({
  selector: 'txDocumentsListBeta',
  inputs: { documents: '<' },
  require: { txApp: '^^txApp', analytics: '?^^txAnalytics' },
  template: `
    <tx-long-list
      items="$ctrl.shown"
      row="$ctrl.card"
      on-tap="$ctrl.open(item)"
      look="tx-list"
    ></tx-long-list>
  `,
  style,
})
export class DocumentCardsComponent {
  documents?: readonly ListedDocument[];
  txApp!: Pick<AppComponent, 'getUrlName'>;
  analytics?: AnalyticsDirective;

  shown: readonly ListedDocument[] = [];
  readonly card = card;

  private readonly languages = inject('i18nService');
  private readonly links = inject(UrlHandlerService);

  $onChanges(): void {
    const language = this.languages.getLanguage(this.txApp.getUrlName());
    this.shown = documentsIn(language, this.documents ?? []);
  }

  open({ id, link }: ListedDocument): void {
    this.analytics?.createAnalytics({
      label: 'document_list_item',
      label_value: id,
      event: 'CLICK',
      parent: this.analytics.getAnalytics(),
    });
    this.links.open(link);
  }
}

/** A part of a page with the documents that belong to a record; nothing where the attendee can read none. */
@Component({
  selector: 'txDocumentsSection',
  inputs: { heading: '@', documents: '<' },
  require: { txApp: '^^txApp' },
  template: `
    <section ng-if="$ctrl.isAnyReadable()">
      <h2 translate="{{ $ctrl.heading }}"></h2>
      <tx-documents-list-beta documents="$ctrl.documents"></tx-documents-list-beta>
    </section>
  `,
})
export class DocumentsSectionComponent {
  heading!: TranslationKey;
  documents!: readonly ListedDocument[];
  txApp!: Pick<AppComponent, 'getUrlName'>;

  private readonly languages = inject('i18nService');

  isAnyReadable(): boolean {
    const language = this.languages.getLanguage(this.txApp.getUrlName());
    return documentsIn(language, this.documents).length > 0;
  }
}

function card(document: ListedDocument): VNode {
  const { id, link, name, mimetype } = document;
  const type = shortType(mimetype);
  // A new tab of the browser's own would lack what the link handler adds.
  const attrs = { href: readLink(link) ?? false, target: '_system' };
  return h('li', [
    h(`a.tx-row.document-${id}`, { attrs }, [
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

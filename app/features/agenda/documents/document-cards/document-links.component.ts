import { Component } from '@app/kit';
import type { Document } from '../documents.models';
import './document-icon.component';

/** Documents as plain links, which the browser downloads. */
@Component({
  selector: 'txDocumentsList',
  inputs: { documents: '<' },
  template: `
    <a
      class="tx-row"
      ng-repeat="document in $ctrl.documents track by document.id"
      ng-href="{{ document.getUrl() }}"
      target="_system"
      download
      disable-url-handler
    >
      <tx-document-icon document="document"></tx-document-icon>
      <span class="is-wide one-line-limit">{{ document.name }}</span>
    </a>
  `,
})
export class DocumentLinksComponent {
  documents!: readonly Document[];
}

import { attributesModule, init, styleModule, type VNode } from 'snabbdom';
import { Component, inject } from '@app/kit';
import type { ListedDocument } from '../documents.models';
import { documentIcon } from './document-icon';
import style from './document-icon.component.css';

const patch = init([attributesModule, styleModule]);

@Component({ selector: 'txDocumentIcon', inputs: { document: '<' }, style })
export class DocumentIconComponent {
  document!: ListedDocument;
  private tree: VNode | Element = inject('$element')[0]!.appendChild(document.createElement('i'));

  $onChanges(): void {
    this.tree = patch(this.tree, documentIcon(this.document));
  }
}

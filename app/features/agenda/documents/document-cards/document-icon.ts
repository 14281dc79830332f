import { h, type VNode } from 'snabbdom';
import { FileIconPipe } from '@app/shared/content/file-icon.pipe';
import { backgroundOf } from '@app/shared/images/background';
import { sizedImage } from '@app/shared/images/sized-image';
import type { ListedDocument } from '../documents.models';

const icons = new FileIconPipe();

/** A document's own picture, or the icon of its type. */
export function documentIcon({ icon_toggle, thumbnail, mimetype }: ListedDocument): VNode {
  const hasPicture = icon_toggle === 'img' && !!thumbnail;
  const backgroundImage = hasPicture ? backgroundOf(sizedImage(thumbnail, 128)) : '';
  return h('span.tx-document-icon', { style: { backgroundImage } }, [
    hasPicture ? undefined : h('tx-icon', { attrs: { name: icons.transform(mimetype) } }),
  ]);
}

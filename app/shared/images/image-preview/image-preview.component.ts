import { Component } from '@app/kit';
import '@app/shared/dialogs/dialog-close.component';
import type { Dialog } from '@app/shared/dialogs/dialog';
import '../image-cache.directive';
import style from './image-preview.component.css';

@Component({
  selector: 'txImagePreview',
  inputs: { dialog: '<', image: '<?' },
  template: `
    <img ng-if="$ctrl.getImageID()" img-cache ic-src="{{ $ctrl.getImageID() }}" alt="" />
    <tx-dialog-close ng-click="$ctrl.hide()"></tx-dialog-close>
  `,
  style,
})
export class ImagePreviewComponent {
  dialog!: Dialog;
  image?: string | null;

  getImageID(): string | null | undefined {
    return this.image;
  }

  hide(): void {
    this.dialog.close();
  }
}

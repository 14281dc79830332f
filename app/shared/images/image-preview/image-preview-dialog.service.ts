import { inject, Injectable } from '@app/kit';
import { ImagePreviewComponent } from './image-preview.component';

declare module '@app/kit' {
  interface Services {
    $txImagePreviewDialog: ImagePreviewDialog;
  }
}

/** Shows a picture over the whole screen. */
@Injectable('$txImagePreviewDialog')
export class ImagePreviewDialog {
  private readonly dialogs = inject('$txDialog');

  /** Settles when the dialog is closed. */
  show({ image }: { image?: string | null; url_name?: string } = {}): Promise<void> {
    return this.dialogs.open(ImagePreviewComponent, {
      label: 'Feed Image',
      size: 'screen',
      inputs: { image },
    }).result;
  }
}

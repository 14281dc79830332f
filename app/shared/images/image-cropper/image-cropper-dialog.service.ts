import { inject, Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $ImageCropperDialog: ImageCropperDialog;
  }
}

@Injectable('$ImageCropperDialog')
export class ImageCropperDialog {
  private readonly dialogs = inject('$txDialog');

  /**
   * Gives the chosen part of a picture, which comes as a data address, in exactly this size. Rejects with
   * false when the attendee wants none.
   */
  async crop(
    address: string,
    width: number,
    height: number,
    { isCircular = false } = {},
  ): Promise<Blob> {
    // The cropper is as large as a feature's screens: it comes when it is first needed.
    const { ImageCropperComponent } = await import('./image-cropper.component');
    const picture = await this.dialogs.open(ImageCropperComponent, {
      label: 'Image Cropper',
      size: 'large',
      keepsOpen: true,
      inputs: { address, width, height, isCircular },
    }).result;
    if (picture instanceof Blob) return picture;
    throw picture ?? false;
  }
}

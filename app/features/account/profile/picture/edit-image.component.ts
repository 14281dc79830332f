import { firstValueFrom } from 'rxjs';
import { Component, inject } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import { failureLine } from '@app/data/requests/request-line';
import { drawPicture, pictureReader } from '@app/shared/images/chosen-picture';
import '@app/shared/images/image-cropper/image-cropper-dialog.service';
import '@app/shell/errors/failures.service';
import '@app/shell/media/upload.service';
import type { ProfileEditComponent } from '../profile-edit/profile-edit.component';
import style from './edit-image.component.css';
import template from './edit-image.component.html';

/** The longest side of the stored picture, in pixels. */
const SIDE = 1200;
const LOWEST = 100;

/** The attendee's picture, cropped from a file. It is theirs once the profile is saved. */
@Component({
  selector: 'txProfileEditImage',
  require: { txApp: '^txApp', screen: '^txProfileEdit' },
  template,
  style,
})
export class ProfileEditImageComponent {
  isUploading = false;
  private readonly txApp!: { getApp(): AppRecord | undefined };
  private readonly screen!: ProfileEditComponent;
  private readonly cropper = inject('$ImageCropperDialog');
  private readonly failures = inject('$txFailures');
  private readonly input = inject('$element')[0]!.getElementsByTagName('input');
  private readonly read = pictureReader();
  private readonly uploads = inject('uploadService');

  get person() {
    return this.screen.person!;
  }

  $postLink(): void {
    const input = this.input[0]!;
    input.addEventListener('change', () => {
      void this.onSelect(input.files);
      // The same file may be chosen again.
      input.value = '';
    });
  }

  async onSelect(files: ArrayLike<File> | File | null): Promise<void> {
    const file = files instanceof File ? files : files?.[0];
    if (!file) return;
    const bounds = { longestSide: SIDE, lowest: LOWEST };
    const chosen = await this.read(file, () => drawPicture(file, bounds));
    if (!chosen) return;
    this.screen.picture = this.change(file, chosen.toDataURL(file.type));
    await this.screen.picture;
    this.screen.picture = undefined;
  }

  /** Gives false when the picture was lost on its way. */
  private async change({ name }: File, address: string): Promise<boolean> {
    try {
      const cropped = await this.cropper.crop(address, SIDE, SIDE, { isCircular: true });
      this.isUploading = true;
      const picture = new File([cropped], name, { type: cropped.type });
      const app = this.txApp.getApp()!.url_name;
      this.person.app_picture = await firstValueFrom(this.uploads.image(app, picture));
      return true;
    } catch (failure) {
      console.error('onSelect error', failureLine(failure));
      // Without one the attendee has closed the cropper.
      if (failure) this.failures.tell(failure);
      return !failure;
    } finally {
      this.isUploading = false;
    }
  }
}

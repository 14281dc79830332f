import { UpperCasePipe } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  CUSTOM_ELEMENTS_SCHEMA,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  type OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { CropperSelection } from 'cropperjs';
// Declares the elements that the template is made of.
import 'cropperjs';
import { delay } from 'es-toolkit';
import { fromEvent } from 'rxjs';
import type { Dialog } from '@app/shared/dialogs/dialog';
import { TranslatePipe } from '../../languages/translate.pipe';

/** What a crop ends with: the picture, or why there is none. */
export type CropResult = Blob | Error;

const CLOSES_AFTER = 1000;

/** The attendee chooses the part of a picture that is kept. */
@Component({
  selector: 'tx-image-cropper',
  imports: [TranslatePipe, UpperCasePipe],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  templateUrl: './image-cropper.component.html',
  styleUrl: './image-cropper.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageCropperComponent implements OnInit {
  readonly dialog = input.required<Dialog<CropResult>>();
  /** A data address. */
  readonly address = input.required<string>();
  /** Of the result, in pixels. */
  readonly width = input.required<number>();
  readonly height = input.required<number>();
  readonly isCircular = input(false);
  protected readonly isUploading = signal(false);
  /** Known once the picture is loaded: the area in which it lies has the same shape. */
  protected readonly pictureRatio = signal(0);
  private readonly selection = viewChild<ElementRef<CropperSelection>>('selection');

  constructor() {
    // Of the keys that steer the cropper, these would take the part away: then there is nothing to upload.
    const keys$ = fromEvent<KeyboardEvent>(window, 'keydown', { capture: true });
    keys$.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (['Backspace', 'Delete'].includes(event.key)) event.preventDefault();
    });
    // It would keep the arrow keys from the page, and from the next cropper.
    inject(DestroyRef).onDestroy(() => {
      const selection = this.selection();
      if (selection) selection.nativeElement.keyboard = false;
    });
  }

  async ngOnInit(): Promise<void> {
    const picture = new Image();
    picture.src = this.address();
    try {
      await Promise.all([picture.decode(), this.dialog().opened]);
      this.pictureRatio.set(picture.naturalWidth / picture.naturalHeight);
    } catch {
      this.dialog().close(new Error('Could not load an image'));
    }
  }

  async upload(): Promise<void> {
    this.isUploading.set(true);
    const [picture] = await Promise.all([this.crop(), delay(CLOSES_AFTER)]);
    this.dialog().close(picture);
  }

  private async crop(): Promise<CropResult> {
    const size = { width: this.width(), height: this.height() };
    const canvas = await this.selection()!.nativeElement.$toCanvas(size);
    const [, type] = /^data:([^;,]+)/.exec(this.address()) ?? [];
    return new Promise((resolve) =>
      canvas.toBlob((picture) => resolve(picture ?? new Error('Could not load an image')), type),
    );
  }
}

import {
  ChangeDetectionStrategy,
  Component,
  CUSTOM_ELEMENTS_SCHEMA,
  DestroyRef,
  inject,
  input,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { type Observable, of, switchMap, tap } from 'rxjs';
import { DeviceService } from '@app/data/device/device.service';
import { failureLine } from '@app/data/requests/request-line';
import { PolyfillService } from '@app/kit';
import type { Dialog } from '@app/shared/dialogs/dialog';
import { TranslatePipe } from '@app/shared/languages/translate.pipe';
import { LoadingContainerComponent } from '@app/shared/records/loading-container.component';
import '@app/shell/errors/failures.service';
import { type CameraOptions, MediaService, type PictureFile, SourceType } from '../media.service';
import { UploadService } from '../upload.service';

export interface MediaMenuData {
  appName: string;
  /** Covers the menu while a picture is on its way. */
  showLoading: boolean;
  cameraOptions?: CameraOptions;
}

/** Asks where a picture comes from, uploads it and closes with its address. */
@Component({
  selector: 'tx-media-menu',
  imports: [LoadingContainerComponent, TranslatePipe],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  templateUrl: './media-menu.component.html',
  styleUrl: './media-menu.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MediaMenuComponent {
  readonly dialog = input.required<Dialog<string>>();
  readonly data = input.required<MediaMenuData>();
  protected readonly Source = SourceType;
  protected readonly isNative = inject(DeviceService).isNative();
  private readonly media = inject(MediaService);
  private readonly polyfills = inject(PolyfillService);
  private readonly uploads = inject(UploadService);
  private readonly destroyed = inject(DestroyRef);
  protected readonly isLoading = toSignal(this.media.loading$, { requireSync: true });
  private isRunning = false;

  constructor() {
    // Closed by a tap beside it, nobody else would know that no picture comes.
    this.destroyed.onDestroy(() => this.isRunning && this.media.setLoadingStatus(false));
  }

  onGetImage(sourceType: SourceType): void {
    const options = { ...this.data().cameraOptions, sourceType };
    this.run(this.media.getImage(options).pipe(switchMap((uri) => this.media.getBlob(uri))));
  }

  onGetFile({ target }: Event): void {
    const file = (target as HTMLInputElement).files?.[0];
    if (file) this.run(of(file));
  }

  onCancel(): void {
    if (!this.isLoading()) this.dialog().close();
  }

  private run(picture: Observable<PictureFile>): void {
    if (this.isLoading()) return;
    this.isRunning = true;
    this.media.setLoadingStatus(true);
    picture
      .pipe(
        switchMap((file) =>
          this.uploads
            .image(this.data().appName, file)
            .pipe(
              tap({ error: (failure: unknown) => this.polyfills.get('$txFailures').tell(failure) }),
            ),
        ),
        takeUntilDestroyed(this.destroyed),
      )
      .subscribe({
        next: (url) => {
          // The caller clears the flag once it has shown the picture.
          this.isRunning = false;
          this.dialog().close(url);
        },
        error: (cause: unknown) => {
          this.isRunning = false;
          this.media.setLoadingStatus(false);
          const reason = failureLine(cause);
          throw new Error(`Error getting image: ${reason}`);
        },
      });
  }
}

import { ChangeDetectionStrategy, Component, DestroyRef, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import { publishComponent } from '@app/kit';
import { DeviceService } from '@app/data/device/device.service';
import type { PersonRecord } from '@app/data/people/people.models';
import { backgroundOf } from '@app/shared/images/background';
import { TranslatePipe } from '@app/shared/languages/translate.pipe';
import { LoadingContainerComponent } from '@app/shared/records/loading-container.component';
import { MediaMenuService } from '@app/shell/media/media-menu.service';
import { MediaService } from '@app/shell/media/media.service';

/** The same card in a phone build: the picture comes from the camera or the photo library. */
@Component({
  selector: 'tx-edit-profile-image',
  imports: [LoadingContainerComponent, TranslatePipe],
  templateUrl: './edit-profile-image.component.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EditProfileImageComponent {
  readonly profile = input.required<PersonRecord>();
  readonly appName = input.required<string>();
  private readonly destroyed = inject(DestroyRef);
  private readonly isIos = inject(DeviceService).isIos();
  private readonly media = inject(MediaService);
  private readonly menu = inject(MediaMenuService);
  protected readonly backgroundOf = backgroundOf;
  protected readonly loading = toSignal(this.media.loading$, { requireSync: true });

  onOpenMediaMenu(): void {
    const options = { allowEdit: this.isIos, targetWidth: 1200, targetHeight: 1200 };
    this.menu
      .openMediaMenu(this.appName(), false, options)
      .pipe(
        takeUntilDestroyed(this.destroyed),
        finalize(() => this.media.setLoadingStatus(false)),
      )
      .subscribe((url) => {
        if (url) this.profile().app_picture = url;
      });
  }
}

publishComponent('txEditProfileImage', EditProfileImageComponent);

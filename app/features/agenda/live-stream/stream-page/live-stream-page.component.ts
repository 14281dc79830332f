import {
  ChangeDetectionStrategy,
  Component,
  computed,
  CUSTOM_ELEMENTS_SCHEMA,
  inject,
  input,
} from '@angular/core';
import type { App } from '@app/data/app/app.models';
import { DeviceService } from '@app/data/device/device.service';
import { publishComponent } from '@app/kit';
import { FromNowPipe, LongDateTimePipe } from '@app/shared/dates/date.pipes';
import { TranslatePipe } from '@app/shared/languages/translate.pipe';
import { LiveStreamStatusComponent } from '../list/live-stream-status.component';
import { StreamStatus, type LiveStream } from '../live-stream.models';
import { LiveStreamVideoPlayerService } from '../player/live-stream-video-player.service';

/** What a stream's page says below the video. The description stands inside this element. */
@Component({
  selector: 'tx-live-stream-page',
  imports: [FromNowPipe, LiveStreamStatusComponent, LongDateTimePipe, TranslatePipe],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  templateUrl: './live-stream-page.component.html',
  styleUrl: './live-stream-page.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LiveStreamPageComponent {
  readonly app = input.required<App>();
  readonly stream = input.required<LiveStream>();

  private readonly isNative = inject(DeviceService).isNative();
  private readonly players = inject(LiveStreamVideoPlayerService);

  protected readonly showFromNowDate = computed(
    () => Date.parse(this.stream().start ?? '') >= Date.now(),
  );
  protected readonly isIdle = computed(
    () => this.stream().status === StreamStatus.Idle && !this.stream().complete,
  );
  /** Some browsers have no floating windows. */
  protected readonly mayFloat = computed(
    () =>
      !this.isNative &&
      document.pictureInPictureEnabled &&
      this.stream().status === StreamStatus.Active,
  );

  protected isPictureInPictureActive(): boolean {
    return this.players.pictureInPictureActive;
  }

  protected togglePip(): void {
    const { currentPlayer: player } = this.players;
    if (this.isPictureInPictureActive()) player?.exitPictureInPicture();
    else void player?.requestPictureInPicture().catch(() => undefined);
  }
}

publishComponent('txLiveStreamPage', LiveStreamPageComponent);

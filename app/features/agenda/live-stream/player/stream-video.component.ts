import {
  type AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  computed,
  CUSTOM_ELEMENTS_SCHEMA,
  type ElementRef,
  inject,
  input,
  type OnDestroy,
  signal,
  viewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { publishComponent } from '@app/kit';
import { isPlayable, type LiveStream } from '../live-stream.models';
import { LiveStreamVideoPlayerService } from './live-stream-video-player.service';
import type { StreamPlayer } from './stream-player';

/** A stream's video. It plays what the stream had to play when it came into the page. */
@Component({
  selector: 'tx-stream-video',
  imports: [TranslatePipe],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  templateUrl: './stream-video.component.html',
  styleUrl: './stream-video.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StreamVideoComponent implements AfterViewInit, OnDestroy {
  readonly appUrl = input.required<string>();
  readonly stream = input.required<LiveStream>();
  readonly playbackUrl = input.required<string>();

  private readonly players = inject(LiveStreamVideoPlayerService);
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private player?: StreamPlayer;
  protected readonly isPlayable = isPlayable;
  protected readonly startText = computed(() =>
    this.stream().complete ? 'LIVE_STREAM_REPLAY_BUTTON' : 'LIVE_STREAM_GO_BUTTON',
  );
  protected readonly isLost = signal(false);
  protected readonly isStarted = signal(false);

  ngAfterViewInit(): void {
    this.player = this.players.start(
      this.video().nativeElement,
      this.appUrl(),
      this.stream(),
      this.playbackUrl(),
      (isLost) => this.isLost.set(isLost),
    );
  }

  ngOnDestroy(): void {
    if (this.player) this.players.onGone(this.player);
  }

  protected get isOffered(): boolean {
    return isPlayable(this.stream()) && !this.isStarted() && !this.isLost();
  }

  protected play(): void {
    this.player?.play();
  }

  protected retry(): void {
    this.player?.load();
  }
}

publishComponent('txStreamVideo', StreamVideoComponent);

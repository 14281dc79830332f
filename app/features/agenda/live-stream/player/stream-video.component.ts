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
import { publishComponent } from '@app/kit';
import { TranslatePipe } from '@app/shared/languages/translate.pipe';
import { isPlayable, type LiveStream } from '../live-stream.models';
import { LiveStreamVideoPlayerService } from './live-stream-video-player.service';
import type { StreamPlayer } from './stream-player';

/** A stream's video. What it plays stays the same while it plays. */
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
    this.start();
  }

  ngOnDestroy(): void {
    if (this.player) this.players.onGone(this.player);
  }

  protected get isOffered(): boolean {
    return isPlayable(this.stream()) && !this.isStarted() && !this.isLost();
  }

  protected play(): void {
    // The stream had nothing to play when it came into the page, and is a replay by now.
    if (!this.player?.source) this.start();
    this.player?.play();
  }

  protected retry(): void {
    this.player?.load();
    // Some phones ask for nothing before they are to play.
    this.player?.play();
  }

  private start(): void {
    this.player = this.players.start(
      this.video().nativeElement,
      this.appUrl(),
      this.stream(),
      this.playbackUrl(),
      (isLost) => this.isLost.set(isLost),
    );
  }
}

publishComponent('txStreamVideo', StreamVideoComponent);

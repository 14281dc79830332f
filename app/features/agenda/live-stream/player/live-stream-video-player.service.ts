import { inject, Injectable, signal } from '@angular/core';
import { fromEvent, skip, Subscription } from 'rxjs';
import { PolyfillService, publish } from '@app/kit';
import { AnalyticsOptionsService } from '@app/shell/analytics/analytics-options.service';
import { AnalyticsService } from '@app/shell/analytics/analytics.service';
import { LiveStreamApiService } from '../live-stream-api.service';
import { isPlayable, sizedPoster, StreamStatus, type LiveStream } from '../live-stream.models';
import { StreamPlayer, type PlayerOptions } from './stream-player';

declare module '@app/kit' {
  interface Services {
    liveStreamVideoPlayerService: LiveStreamVideoPlayerService;
  }
}

export const LiveStreamAnalyticsKeys = {
  liveStreamEnterPictureInPicture: 'live_stream_enter_picture_in_picture',
  liveStreamLeavePictureInPicture: 'live_stream_leave_picture_in_picture',
  liveStreamPause: 'live_stream_pause',
  liveStreamPlay: 'live_stream_play',
  liveStreamResize: 'live_stream_resize',
  liveStreamStoppedWatching: 'live_stream_stopped_watching',
  liveStreamListItem: 'live_stream_list_item',
} as const;
type AnalyticsKey = (typeof LiveStreamAnalyticsKeys)[keyof typeof LiveStreamAnalyticsKeys];

/** A window that is closed by its own button pauses the video only after it has told that it closes. */
const AFTER_FLOATING = 500;

/**
 * Owns the one video of the app. It outlives the screen that shows it: who leaves a playing stream may watch on in a
 * floating window, and come back from there.
 */
@Injectable({ providedIn: 'root' })
export class LiveStreamVideoPlayerService {
  readonly playbackType = 'application/x-mpegURL';

  currentPlayer?: StreamPlayer;
  streamId?: number;
  /** The session whose page shows the video; nothing for a stream's own page. */
  sessionId?: number;
  /** The attendee was asked whether to watch on: once is enough until the next stream opens. */
  promptActive = false;

  private readonly analytics = inject(AnalyticsService);
  private readonly analyticsOptions = inject(AnalyticsOptionsService);
  private readonly api = inject(LiveStreamApiService);
  private readonly older = inject(PolyfillService);
  private readonly floating = signal(false);
  /** The event whose stream plays. */
  private appUrl = '';
  private events = new Subscription();
  /** The page of this floating video has just gone. */
  private gone?: StreamPlayer;

  get pictureInPictureActive(): boolean {
    return this.floating();
  }

  /** A screen with a stream opens: a video that floats ends, so that there are never two. */
  onOpen(sessionId?: number): void {
    if (this.pictureInPictureActive) this.stop();
    this.sessionId = sessionId;
    this.promptActive = false;
  }

  /** The video's screen is left for another one. The attendee is asked only where they can watch on. */
  onLeave(next?: string, params: Record<string, unknown> = {}): void {
    const { currentPlayer: player, promptActive, sessionId } = this;
    if (!player?.exists || player.paused || promptActive) return;
    const mayFloat = this.pictureInPictureActive || document.pictureInPictureEnabled;
    if (!mayFloat || this.hasStream(next, params)) {
      this.stop();
      return;
    }
    this.showKeepPlayingPrompt(player, sessionId).catch((error: unknown) =>
      console.error('Nobody was asked whether to watch on.', error),
    );
  }

  /** Plays a stream in an element of the page, in place of the video before. */
  start(
    element: HTMLVideoElement,
    appUrl: string,
    stream: LiveStream,
    playbackUrl: string,
    onLost: (isLost: boolean) => void,
  ): StreamPlayer {
    const { currentPlayer: before } = this;
    // In the same element the page has only been waiting for something to play.
    if (before?.exists && before.element !== element) this.stop();
    else if (before?.exists) before.dispose();
    this.floating.set(false);
    this.appUrl = appUrl;
    this.liveStreamEvents(element, appUrl, stream.id);
    const options = this.getPlayerOptions(stream, playbackUrl);
    return (this.currentPlayer = new StreamPlayer(element, options, onLost));
  }

  /** The page that showed a video is gone: what neither floats nor may do so yet would only cost the network. */
  onGone(player: StreamPlayer): void {
    if (this.pictureInPictureActive) {
      this.gone = player;
      setTimeout(() => (this.gone = undefined), AFTER_FLOATING);
    } else if (player.exists && !this.promptActive) player.dispose();
  }

  getPlayerOptions(stream: LiveStream, playbackUrl: string): PlayerOptions {
    this.streamId = stream.id;
    const isActive = stream.status === StreamStatus.Active;
    return {
      autoplay: isActive,
      controls: true,
      liveui: !stream.complete,
      poster: sizedPoster(stream),
      preload: isActive,
      sources: [{ src: isPlayable(stream) ? playbackUrl : '', type: this.playbackType }],
    };
  }

  /** Follows one video; what was followed before ends. */
  liveStreamEvents(video: HTMLVideoElement, appUrl: string, streamId: number): void {
    this.pictureInPictureEventsUnsubscribe();
    const on = (name: string, key: AnalyticsKey, work?: () => void) =>
      fromEvent(video, name).subscribe(() => {
        work?.();
        this.sendAnalytics(streamId, key);
      });
    const keys = LiveStreamAnalyticsKeys;
    this.events = new Subscription();
    this.events.add(
      on('enterpictureinpicture', keys.liveStreamEnterPictureInPicture, () =>
        this.floating.set(true),
      ),
    );
    this.events.add(
      on('leavepictureinpicture', keys.liveStreamLeavePictureInPicture, () => {
        this.floating.set(false);
        if (this.gone?.exists) void this.floatAgain(this.gone);
        else setTimeout(() => this.afterFloating(appUrl, streamId), AFTER_FLOATING);
      }),
    );
    this.events.add(on('pause', keys.liveStreamPause));
    this.events.add(on('play', keys.liveStreamPlay));
    // The first one tells the size of the picture.
    this.events.add(
      fromEvent(video, 'resize')
        .pipe(skip(1))
        .subscribe(() => this.sendAnalytics(streamId, keys.liveStreamResize)),
    );
    this.events.add(
      fromEvent(window, 'beforeunload').subscribe(() => {
        if (this.currentPlayer?.exists) this.sendStopWatchingEvents(appUrl, streamId);
      }),
    );
  }

  pictureInPictureEventsUnsubscribe(): void {
    this.events.unsubscribe();
  }

  sendAnalytics(streamId: number | undefined, key: AnalyticsKey): void {
    if (streamId) this.analytics.emit(this.analyticsOptions.clickItem(key, streamId));
  }

  sendStopWatchingEvents(appUrl: string, streamId: number): void {
    this.api.liveStreamClosed(appUrl, streamId).subscribe({ error: () => undefined });
    this.sendAnalytics(streamId, LiveStreamAnalyticsKeys.liveStreamStoppedWatching);
  }

  resetPlayerState(): void {
    this.currentPlayer?.dispose();
    this.floating.set(false);
    this.streamId = undefined;
    this.promptActive = false;
  }

  /** Settles once the question is on show, or when there is none to ask. */
  async showKeepPlayingPrompt(player: StreamPlayer, sessionId?: number): Promise<void> {
    this.promptActive = true;
    // The video goes on in its window.
    if (this.pictureInPictureActive) return;
    const textOf = this.older.get('unlessEnglishFilter');
    const { opened, result } = this.older.get('$txDialog').ask(
      {
        title: textOf(undefined, 'Keep playing video?'),
        content: textOf(
          'LIVE_STREAM_PIP_HINT',
          'Interact with the rest of the app whilst watching the video in a floating popout player.',
        ),
      },
      [
        { text: textOf('VIDEO_CALL_BLOCK_DIALOG_NO'), value: false },
        { text: textOf('VIDEO_CALL_BLOCK_DIALOG_YES'), value: true },
      ],
    );
    void result.then(async (isWanted) => {
      const isFloating = !!isWanted && player.exists && (await this.float(player));
      // The next screen may have a video of its own by now.
      if (!player.exists) return;
      this.promptActive = false;
      if (isFloating) this.sessionId = sessionId;
      else this.stop();
    });
    await opened;
  }

  /** Firefox closes the window of a video whose page goes. A tap that led away allows another one, "back" does not. */
  private async floatAgain(player: StreamPlayer): Promise<void> {
    const isFloating = await this.float(player);
    if (!isFloating && player.exists) await this.showKeepPlayingPrompt(player, this.sessionId);
  }

  private async float(player: StreamPlayer): Promise<boolean> {
    try {
      await player.requestPictureInPicture();
    } catch {
      return false;
    }
    // The browser has paused it when its page went.
    player.play();
    return true;
  }

  private stop(): void {
    this.sendStopWatchingEvents(this.appUrl, this.streamId!);
    this.resetPlayerState();
  }

  /** Whether a screen plays a stream of its own: there are never two. */
  private hasStream(state: string | undefined, { sessionId }: Record<string, unknown>): boolean {
    if (state === this.older.get('LiveStreamRoutes').liveStream) return true;
    const isSession = state === this.older.get('AgendaRoutes').SESSION;
    return isSession && !!this.older.get('Session').cache.single(Number(sessionId))?.live_stream;
  }

  /** The attendee has closed the floating window, or sent the video back to where it came from. */
  private afterFloating(appUrl: string, streamId: number): void {
    const { currentPlayer: player, sessionId } = this;
    // The page on show has the video.
    if (!player?.exists || player.element.isConnected) return;
    const $state = this.older.get('$state');
    const { liveStream } = this.older.get('LiveStreamRoutes');
    const { SESSION } = this.older.get('AgendaRoutes');
    const isElsewhere = ![liveStream, SESSION].includes($state.current.name ?? '');
    if (player.paused || !isElsewhere) {
      this.stop();
      return;
    }
    this.resetPlayerState();
    this.sessionId = undefined;
    if (sessionId) void $state.go(SESSION, { appUrl, sessionId });
    else void $state.go(liveStream, { appUrl, streamId });
  }
}

publish('liveStreamVideoPlayerService', LiveStreamVideoPlayerService);

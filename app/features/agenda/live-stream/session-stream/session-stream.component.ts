import { Component, inject } from '@app/kit';
import '@app/shared/records/records-notice.component';
import { StreamStatus } from '../live-stream.models';
import '../live-stream.service';
import '../player/live-stream-video-player.service';
import '../player/stream-video.component';
import { streamOnShow } from '../stream-on-show';
import template from './session-stream.component.html';
import style from './session-stream.component.css';

/** The stream of a session, inside the session's page: `<tx-agenda-session-livestream-video stream-id="7" ..>`. */
@Component({
  selector: 'txAgendaSessionLivestreamVideo',
  inputs: { appUrl: '<', streamId: '<', sessionId: '<' },
  template,
  style,
})
export class SessionStreamComponent {
  appUrl!: string;
  streamId!: number;
  sessionId!: number;

  private readonly players = inject('liveStreamVideoPlayerService');
  private readonly streams = inject('liveStreamService');
  private readonly token = inject('$txAuthToken');
  readonly shown = streamOnShow(
    () => this.streamId,
    () => this.isAuthenticated(),
  );

  $onInit(): void {
    this.players.onOpen(this.sessionId);
  }

  isAuthenticated(): boolean {
    return this.token.isAuthenticated();
  }

  isIdle(): boolean {
    const { stream } = this.shown;
    return stream?.status === StreamStatus.Idle && !stream.complete;
  }

  logIn(): void {
    void this.streams.showLoginPrompt(this.streamId, this.appUrl, this.sessionId);
  }
}

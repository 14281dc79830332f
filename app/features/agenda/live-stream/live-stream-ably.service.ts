import { inject, Injectable } from '@angular/core';
import type { BehaviorSubject } from 'rxjs';
import { PolyfillService, publish } from '@app/kit';
import { ToastService } from '@app/shared/dialogs/toast.service';
import { AblyEventType, StreamStatus, type LiveStream } from './live-stream.models';

declare module '@app/kit' {
  interface Services {
    liveStreamAblyService: LiveStreamAblyService;
  }
}

/** Tells who watches a stream what becomes of it. */
@Injectable({ providedIn: 'root' })
export class LiveStreamAblyService {
  private readonly older = inject(PolyfillService);
  private readonly toasts = inject(ToastService);

  /** `current` holds the stream as the screen shows it. */
  realTimeUpdate(
    eventName: string | undefined,
    stream: LiveStream,
    current: BehaviorSubject<LiveStream | undefined>,
  ): void {
    if (eventName !== AblyEventType.StreamUpdate || !this.shouldRespondToAblyEvents(stream)) return;
    if (stream.status !== current.value?.status) this.tellOf(stream.status);
    current.next(stream);
  }

  /** Whether the stream's own page, or that of its session, is on show. */
  shouldRespondToAblyEvents({ id, agenda_session: session }: LiveStream): boolean {
    const { current, params } = this.older.get('$state');
    const isOnShow = (name: string, shown?: number) => String(params[name]) === String(shown);
    return (
      (current.name === this.older.get('LiveStreamRoutes').liveStream &&
        isOnShow('streamId', id)) ||
      (current.name === this.older.get('AgendaRoutes').SESSION &&
        isOnShow('sessionId', session?.id))
    );
  }

  private tellOf(status: StreamStatus): void {
    if (status === StreamStatus.Connected) this.toasts.success('Live stream connected...');
    if (status === StreamStatus.Disconnected) {
      this.toasts.error('The live stream was disconnected');
    }
    if (status !== StreamStatus.Active) return;
    this.toasts.success('LIVE_STREAM_ACTIVE_TOAST_MESSAGE');
    // A new page plays the stream at once. The states around it stay.
    const $state = this.older.get('$state');
    void $state.reload($state.current.name);
  }
}

publish('liveStreamAblyService', LiveStreamAblyService);

import { BehaviorSubject, distinctUntilChanged, filter, firstValueFrom, skip } from 'rxjs';
import { appOnShow } from '@app/data/app/app-on-show';
import { records, type Records } from '@app/data/loading/records';
import '@app/data/realtime/ably-messaging.service';
import { inject, lifetime } from '@app/kit';
import './live-stream-ably.service';
import './live-stream-api.service';
import { AblyEventType, type LiveStream } from './live-stream.models';
import './player/live-stream-video-player.service';

export interface StreamOnShow {
  /** The stream as it is now. */
  readonly stream?: LiveStream;
  /** Where it plays. */
  readonly playbackUrl?: string;
  readonly records: Records<LiveStream, 'playback'>;
}

/** What a screen with one stream stands on. Call it in a field of a component, which may get its inputs later. */
export function streamOnShow(getId: () => number, mayWatch = () => true): StreamOnShow {
  const api = inject('liveStreamApiService');
  const updates = inject('liveStreamAblyService');
  const app = appOnShow();
  const current = new BehaviorSubject<LiveStream | undefined>(undefined);
  let playbackUrl: string | undefined;

  const asked = records({
    record: {
      cached: () => current.value,
      ask: async (app) => {
        const stream = await firstValueFrom(api.fetchSingleLiveStream(app, getId()));
        // Asked for again, it may tell what a lost message would have told.
        if (current.value) updates.realTimeUpdate(AblyEventType.StreamUpdate, stream, current);
        else current.next(stream);
      },
    },
    lists: {
      playback: async (app) => {
        if (!mayWatch()) return;
        playbackUrl = (await firstValueFrom(api.fetchPlaybackUrl(app, getId()))).playback_url;
      },
    },
  });
  const life = lifetime();
  life.follow(
    inject('ablyMessagingService')
      .getRecordStream<LiveStream>(app, ['livestream'])
      .pipe(filter(({ record }) => record.id === getId())),
    ({ name, record }) => updates.realTimeUpdate(name, record, current),
  );
  // A replay has an address of its own.
  const completed$ = current.pipe(
    filter(Boolean),
    distinctUntilChanged((before, now) => before.complete === now.complete),
    skip(1),
  );
  life.follow(completed$, () => asked.again());

  return {
    get stream() {
      return current.value;
    },
    get playbackUrl() {
      return playbackUrl;
    },
    records: asked,
  };
}

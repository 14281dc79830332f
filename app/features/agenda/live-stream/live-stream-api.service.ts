import { inject, Injectable } from '@angular/core';
import { defer, map, type Observable } from 'rxjs';
import { EnvironmentService } from '@app/data/environment/environment.service';
import { HttpClient } from '@app/data/requests/http-client';
import { listOf } from '@app/data/requests/list-of';
import { publish } from '@app/kit';
import type { LiveStream, LiveStreamModuleSettings } from './live-stream.models';

declare module '@app/kit' {
  interface Services {
    liveStreamApiService: LiveStreamApiService;
  }
}

/** Each stream sends its request when somebody reads it. */
@Injectable({ providedIn: 'root' })
export class LiveStreamApiService {
  private readonly environment = inject(EnvironmentService);
  private readonly http = inject(HttpClient);

  fetchAllLiveStreams(app: string): Observable<LiveStream[]> {
    return this.get('apps/:app/live-streams/', { app }).pipe(map(listOf<LiveStream>));
  }

  fetchSingleLiveStream(app: string, id: number): Observable<LiveStream> {
    return this.getRecord('apps/:app/live-streams/:id/', { app, id }, 'id');
  }

  fetchLiveStreamModule(app: string, module: number): Observable<LiveStreamModuleSettings> {
    return this.getRecord('apps/:app/modules/:module/livestream/', { app, module }, 'module');
  }

  fetchPlaybackUrl(app: string, id: number): Observable<{ playback_url: string }> {
    return this.get('apps/:app/live-streams/:id/get-playback-url/', { app, id });
  }

  /** Tells that this viewer has stopped watching. */
  liveStreamClosed(app: string, id: number): Observable<unknown> {
    return this.get('apps/:app/live-streams/:id/notify-closed/', { app, id });
  }

  /** A venue's network may answer in the server's place. */
  private getRecord<T extends object>(path: string, values: Record<string, unknown>, key: keyof T) {
    return this.get<T>(path, values).pipe(
      map((record) => {
        if (record?.[key] == null) throw new Error('The answer is no record.');
        return record;
      }),
    );
  }

  private get<T>(path: string, values: Record<string, unknown>): Observable<T> {
    return defer(() => this.http.get<T>(this.environment.url(path, values)));
  }
}

publish('liveStreamApiService', LiveStreamApiService);

import { inject, Injectable } from '@angular/core';
import { combineLatest, map, type Observable } from 'rxjs';
import { PolyfillService, publish } from '@app/kit';
import type { LiveStream, LiveStreamModuleSettings } from './live-stream.models';

declare module '@app/kit' {
  interface Services {
    liveStreamService: LiveStreamService;
  }
}

@Injectable({ providedIn: 'root' })
export class LiveStreamService {
  private readonly older = inject(PolyfillService);

  /** The streams that a module shows, in its order: none without its settings. */
  getFilteredStreams(
    settings: Observable<LiveStreamModuleSettings | undefined>,
    streams: Observable<readonly LiveStream[]>,
  ): Observable<LiveStream[]> {
    return combineLatest([settings, streams]).pipe(
      map(([chosen, all]) =>
        (chosen?.streams ?? [])
          .map((id) => all.find((stream) => stream.id === id))
          .filter((stream) => stream !== undefined),
      ),
    );
  }

  /** After the login the attendee is on the session's page, or on the stream's own. */
  async showLoginPrompt(streamId: number, appUrl: string, sessionId?: number): Promise<void> {
    const textOf = this.older.get('unlessEnglishFilter');
    const { opened, result } = this.older.get('$txDialog').ask(
      {
        title: textOf('AUTHENTICATION_LOG_IN', 'Log In?'),
        content: textOf(
          'AGENDA_SESSION_LIVESTREAM_NOT_AUTHED',
          'You need to be logged in to view a stream',
        ),
      },
      [
        { text: textOf('CANCEL'), value: false },
        { text: textOf('AUTHENTICATION_LOG_IN', 'Login'), value: true },
      ],
    );
    const path = sessionId ? `session/${sessionId}` : `stream/${streamId}`;
    void result.then((isWanted) => {
      if (!isWanted) return;
      const { LOGIN } = this.older.get('LoginRoutes');
      void this.older.get('$state').go(LOGIN, { appUrl, redirect: `/${appUrl}/${path}` });
    });
    await opened;
  }
}

publish('liveStreamService', LiveStreamService);

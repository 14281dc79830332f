import { inject, Injectable } from '@app/kit';
import { throttleRequest } from '@app/data/loading/throttle';
import { AgendaFilter, Session } from './sessions.models';

declare module '@app/kit' {
  interface Services {
    $txAgendaService: SessionsFetcherService;
  }
}

/** Asks for the records of an event's agenda again; each answer goes to the event it was asked for. */
@Injectable('$txAgendaService')
export class SessionsFetcherService {
  private readonly AgendaFilter = inject(AgendaFilter);
  private readonly Session = inject(Session);

  /** Set by whoever leads to an agenda whose filter should open with it. */
  showAgendaFilter?: boolean;

  // One window for all events: a call for another one inside it waits for the window's end.
  readonly fetchSessions = throttleRequest((app: string) =>
    this.Session.cache.replace(this.Session.query({ app }).$promise, { app }, app),
  );

  readonly fetchTracks = throttleRequest((app: string) => {
    const list = this.AgendaFilter.query({ app }).$promise.then((tracks) => {
      const children = tracks.flatMap(({ child_tracks }) => child_tracks ?? []);
      return [...tracks, ...children.filter((child) => typeof child === 'object')];
    });
    return this.AgendaFilter.cache.replace(list, undefined, app);
  });
}

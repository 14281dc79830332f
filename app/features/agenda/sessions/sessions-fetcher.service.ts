import { inject, Injectable } from '@app/kit';
import { throttleRequest } from '@app/data/loading/throttle';
import { AgendaFilter, Session } from './sessions.models';
import { AgendaRoutes } from './sessions.routes';

declare module '@app/kit' {
  interface Services {
    $txAgendaService: SessionsFetcherService;
  }
}

/** Asks for the records of an event's agenda again; each answer goes to the event it was asked for. */
@Injectable('$txAgendaService')
export class SessionsFetcherService {
  private readonly $state = inject('$state');
  private readonly AgendaFilter = inject(AgendaFilter);
  private readonly Session = inject(Session);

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

  /** Leads to an agenda whose filter opens: its address asks for that until the dialog closes. */
  openFilter(id: string): void {
    const { $state } = this;
    const list = AgendaRoutes.AGENDA_MODULE_LIST;
    // On the agenda itself the filter stays as it is, and "back" still leads out.
    const isThere = !!$state.includes(list, { id });
    const params = { ...(isThere && $state.params), id, tracksOpen: true };
    void $state.go(list, params, { location: isThere ? 'replace' : true });
  }
}

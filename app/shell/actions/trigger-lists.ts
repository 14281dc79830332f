import { BehaviorSubject, map, tap, type Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import { HttpClient } from '@app/data/requests/http-client';
import { listOf } from '@app/data/requests/list-of';
import type { ActionRecord, ObserverRecord } from './actions.models';

/** The actions and observers of one event: an answer given in another one must not run them. */
@Injectable()
export class TriggerLists {
  readonly actions = new BehaviorSubject<ActionRecord[]>([]);
  readonly observers = new BehaviorSubject<ObserverRecord[]>([]);

  private readonly api = inject('TarvixApi');
  private readonly http = inject(HttpClient);
  private app?: string;

  /** Sends at once; whoever reads the answer's stream also stores it. A failure keeps what was there. */
  fetchActions(app: string): Observable<ActionRecord[]> {
    return this.fetch('actions', app, this.actions);
  }

  fetchObservers(app: string): Observable<ObserverRecord[]> {
    return this.fetch('observers', app, this.observers);
  }

  private fetch<T extends object>(
    kind: string,
    app: string,
    list: BehaviorSubject<T[]>,
  ): Observable<T[]> {
    if (app !== this.app) {
      this.app = app;
      this.actions.next([]);
      this.observers.next([]);
    }
    const url = this.api.url(`apps/:app/${kind}/`, { app });
    return this.http.get(url).pipe(
      map(listOf<T>),
      tap((answer) => {
        if (app === this.app) list.next(answer);
      }),
    );
  }
}

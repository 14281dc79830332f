/*
 * Gives observers the actions they name. The lists themselves live in TriggerLists, so fetching
 * here also fills what TriggerHandlerService reads.
 */
import { map, type Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import type { ActionRecord, ObserverRecord } from './actions.models';
import { TriggerLists } from './trigger-lists';

type Observer = Pick<ObserverRecord, 'actions'>;

/** The event's actions, for the observers that run them. */
@Injectable()
export class ActionsService {
  private readonly lists = inject(TriggerLists);

  fetchActions(app: string): Observable<ActionRecord[]> {
    return this.lists.fetchActions(app);
  }

  getActions(): Observable<ActionRecord[]> {
    return this.lists.actions;
  }

  /**
   * Follows the stored list: each new list of actions is filtered again for this observer.
   */
  getActionsForObserver(observer: Observer): Observable<ActionRecord[]> {
    return this.getActions().pipe(
      map((actions) => this.filterActionsByObservers(actions, [observer])),
    );
  }

  /** In the actions' own order, each once. */
  filterActionsByObservers(
    actions: readonly ActionRecord[],
    observers: readonly Observer[],
  ): ActionRecord[] {
    // Walks the actions, not the observers' ids: observers with [2, 1] and [2] yield actions 1 and
    // 2.
    return actions.filter(({ id }) => observers.some((observer) => observer.actions.includes(id)));
  }
}

/*
 * Hands out the event's observers and narrows them by event type or by value. The two filters are
 * plain functions of the list they are given, so a caller may chain them in either order.
 */
import type { Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import type { ObserverRecord } from './actions.models';
import { TriggerLists } from './trigger-lists';

/** What waits for an attendee's answers. */
@Injectable()
export class ObserversService {
  private readonly lists = inject(TriggerLists);

  fetchObservers(app: string): Observable<ObserverRecord[]> {
    return this.lists.fetchObservers(app);
  }

  getObservers(): Observable<ObserverRecord[]> {
    return this.lists.observers;
  }

  filterObserversByType(observers: readonly ObserverRecord[], type: string): ObserverRecord[] {
    return observers.filter(({ event_type }) => event_type === type);
  }

  /**
   * Compares the exact text: '07' does not match '7', nor 'red' 'Red'.
   */
  filterObserversByValue(observers: readonly ObserverRecord[], value: string): ObserverRecord[] {
    return observers.filter((observer) => observer.value === value);
  }
}

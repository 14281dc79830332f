/*
 * Links an attendee's answer to the action runner. It takes the observers and actions as they are
 * stored at that moment, so an answer given before they have loaded runs nothing and is not made
 * up for later.
 */
import { inject, Injectable } from '@app/kit';
import type { ObserverRecord } from './actions.models';
import { ActionsService } from './actions.service';
import { ObserversService } from './observers.service';
import { TriggerLists } from './trigger-lists';

/** Runs the actions of the observers that wait for what an attendee has just done. */
@Injectable()
export class TriggerHandlerService {
  private readonly actions = inject(ActionsService);
  private readonly lists = inject(TriggerLists);
  private readonly observers = inject(ObserversService);
  private readonly runner = inject('$txActionsService');

  handle(type: ObserverRecord['event_type'], value: string | number): void {
    // Observers keep their values as text, so a poll id of 7 must become '7' to match.
    const withValue = this.observers.filterObserversByValue(
      this.lists.observers.value,
      String(value),
    );
    const matching = this.observers.filterObserversByType(withValue, type);
    this.runner.onClickAction(
      this.actions.filterActionsByObservers(this.lists.actions.value, matching),
    );
  }
}

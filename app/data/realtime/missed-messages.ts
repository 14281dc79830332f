import { Subject } from 'rxjs';

/**
 * Tells the name of an event's channel that was joined again after a pause: what changed meanwhile was told to
 * nobody here. A plain stream: whoever shows records reads them again.
 */
export const messagesMissed$ = new Subject<string>();

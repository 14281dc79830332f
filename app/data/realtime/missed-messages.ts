import { Subject } from 'rxjs';

/**
 * Tells the name of an event's channel that was joined: some seconds after the page's start, and again after a pause.
 * What changed before was told to nobody here. A plain stream: whoever shows records reads them again.
 */
export const messagesMissed$ = new Subject<string>();

import { Subject } from 'rxjs';

/**
 * Tells the name of an event's channel that was joined again after a pause: what changed meanwhile was told to
 * nobody here. A plain stream: whoever shows records reads them again.
 */
export const messagesMissed$ = new Subject<string>();

/**
 * Tells the name of an event's channel when it was first joined, some seconds after the page's start. For what is read
 * before and must not lack what was told in between.
 */
export const channelJoined$ = new Subject<string>();

import { inject } from '@app/kit';
import type { Zone } from '@app/shared/dates/dates';
import { endOfNight } from './agenda-days';

const DAY = 'date';
const MORNING = 'morning';

/**
 * The day that a screen shows: whoever comes back from a session finds it again, and their place in it. From the next
 * morning on they find today's programme.
 */
export class KeptDay {
  private readonly history = inject('$txNavigation');

  /** Once the screen has noted itself in the history. */
  read(): number | undefined {
    const morning = (this.history.getData(MORNING) as number | undefined) ?? Infinity;
    if (Date.now() < morning) return this.history.getData(DAY) as number | undefined;
    // Today's programme starts at its top.
    this.history.setData('scrollTop', undefined);
    return undefined;
  }

  keep(day: number | undefined, zone: Zone): void {
    if (this.history.getData(DAY) === day) return;
    this.history.setData(DAY, day);
    this.history.setData(MORNING, endOfNight(Date.now(), zone));
  }
}

import { Pipe, type PipeTransform } from '@angular/core';
import { toTime, type Moment, type Zone } from './dates';
import { longDate, longDateTime, relativeTime } from './words';

/** An event, of which the pipes take the language and the time zone. */
interface Place {
  locale?: string;
  timezone?: Zone;
}

/** "Starting in 5 minutes", "5 minutes ago" */
@Pipe({ name: 'fromNow' })
export class FromNowPipe implements PipeTransform {
  transform(value: Moment, app?: Place): string {
    const text = relativeTime(value, app?.locale);
    return toTime(value) >= Date.now() ? `Starting ${text}` : text;
  }
}

/** "Thursday, March 5, 2026 at 9:05 AM" */
@Pipe({ name: 'longDateTime' })
export class LongDateTimePipe implements PipeTransform {
  transform(value: Moment, app?: Place): string {
    return longDateTime(value, app?.timezone, app?.locale);
  }
}

/** "March 5, 2026" */
@Pipe({ name: 'longDate' })
export class LongDatePipe implements PipeTransform {
  transform(value: Moment, app?: Place): string {
    return longDate(value, app?.timezone, app?.locale);
  }
}

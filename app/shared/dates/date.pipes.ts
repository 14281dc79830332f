import { Pipe, type PipeTransform } from '@angular/core';
import { dateHabits } from './date-habits';
import { toTime, type Moment, type Zone } from './dates';
import { longDate, longDateTime, relativeTime } from './words';

// The language of dates may change at any time: so none is pure.

/** An event, of which the pipes take the time zone and the kind of English. */
interface Place {
  locale?: string;
  timezone?: Zone;
}

/** "Starting in 5 minutes", "5 minutes ago"; other languages have no word for "Starting" here. */
@Pipe({ name: 'fromNow', pure: false })
export class FromNowPipe implements PipeTransform {
  transform(value: Moment): string {
    const text = relativeTime(value);
    const isAhead = toTime(value) >= Date.now();
    return isAhead && dateHabits.language === 'en' ? `Starting ${text}` : text;
  }
}

/** "Thursday, March 5, 2026 at 9:05 AM" */
@Pipe({ name: 'longDateTime', pure: false })
export class LongDateTimePipe implements PipeTransform {
  transform(value: Moment, app?: Place): string {
    return longDateTime(value, app?.timezone, app?.locale);
  }
}

/** "March 5, 2026" */
@Pipe({ name: 'longDate', pure: false })
export class LongDatePipe implements PipeTransform {
  transform(value: Moment, app?: Place): string {
    return longDate(value, app?.timezone);
  }
}

import { Pipe } from '@app/kit';
import { formatDate } from './dates';
import { relativeTime } from './words';

// The language of dates may change at any time: so neither is pure.

/** `{{ session.start | txDate: 'DD MMM' : app.timezone }}` */
@Pipe({ name: 'txDate', pure: false })
export class DateFilter {
  readonly transform = formatDate;
}

/** `{{ post.created | txRelativeTime }}`: "5 minutes ago" */
@Pipe({ name: 'txRelativeTime', pure: false })
export class RelativeTimeFilter {
  readonly transform = relativeTime;
}

import { Pipe } from '@app/kit';
import { APP_TIME_12, formatDate, type Zone } from '@app/shared/dates/dates';
import type { Session } from '../sessions.models';

type Timed = Pick<Session, 'start' | 'end' | 'hide_start_time' | 'hide_end_time'>;

/** "09:00 - 10:30", less the times that the organisers hide. */
export function sessionDateRange(session: Timed, timeZone?: Zone, format = APP_TIME_12): string {
  const { hide_start_time, hide_end_time } = session;
  const start = hide_start_time ? '' : formatDate(session.start, format, timeZone);
  const end = hide_end_time ? '' : formatDate(session.end, format, timeZone);
  return start + (hide_start_time || hide_end_time ? '' : ' - ') + end;
}

@Pipe({ name: 'sessionDateRange' })
export class SessionDateRangePipe {
  transform = sessionDateRange;
}

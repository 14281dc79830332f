import { inject, Injectable } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { dayOf, formatDate, formatTime, type Moment } from '@app/shared/dates/dates';

/** Writes times as the event on show does: in its time zone, and by its clock. */
@Injectable()
export class MeetingTimes {
  private readonly apps = inject(App).cache;
  private readonly globals = inject('$uiRouterGlobals');

  get timezone(): string | undefined {
    return this.app?.timezone;
  }

  /** "2027-05-05" */
  nameOfDay(time: Moment): string | undefined {
    return dayOf(time, this.timezone)?.name;
  }

  /** "Wednesday 5th May" */
  day(time: Moment, pattern = 'dddd Do MMMM'): string {
    return formatDate(time, pattern, this.timezone);
  }

  hour(time: Moment): string {
    return formatTime(time, this.app);
  }

  hours({ start, end }: { start?: Moment; end?: Moment }): string {
    return `${this.hour(start)}-${this.hour(end)}`;
  }

  private get app(): App | undefined {
    return this.apps.single(this.globals.params['appUrl']);
  }
}

import { Component, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import { OwnPersonService } from '@app/features/account/profile';
import '@app/shared/records/records-notice.component';
import template from './empty-schedule.component.html';

/**
 * Stands where no followed session shows. Its content says that there are none: not before the attendee's
 * own record, which lists them, has been read.
 */
@Component({ selector: 'txEmptySchedule', transclude: true, template })
export class EmptyScheduleComponent {
  private readonly own = inject(OwnPersonService);
  private readonly token = inject('$txAuthToken');

  readonly records = records({ lists: { person: () => this.own.ready() } });

  isKnown(): boolean {
    return !this.token.isAuthenticated() || !!this.token.getPerson();
  }
}

import { Component, derived, inject } from '@app/kit';
import type { TranslationKey } from '@app/shared/languages/languages';
import '@app/shared/menu/tab.directive';
import '@app/shared/records/records-notice.component';
import '../meeting-card/meeting-card.component';
import type { MeetingsComponent, StandingMeeting } from '../meetings.component';
import { $txMeetings, $txMeetingsRevisions } from '../meetings.models';
import { MeetingsService } from '../meetings.service';
import template from './meetings-manage.component.html';
import style from './meetings-manage.component.css';

/** The attendee's meetings: those to agree on, those agreed on and those that are off. */
@Component({
  selector: 'txMeetingsManage',
  require: { txMeetings: '^^txMeetings' },
  template,
  style,
})
export class MeetingsManageComponent {
  txMeetings!: MeetingsComponent;
  selected_tab = 0;

  private readonly banner = inject('$txNotificationsBanner');
  private readonly meetings = inject($txMeetings).cache;
  private readonly navigation = inject('$txNavigation');
  private readonly revisions = inject($txMeetingsRevisions).cache;
  private readonly service = inject(MeetingsService);

  private readonly lists = derived(
    () => [
      this.txMeetings.proto,
      this.meetings.query({ cancelled: true }),
      this.revisions.query(),
      this.txMeetings.getPersonId(),
    ],
    (standing, cancelled) => {
      const mine = standing.filter(
        (meeting) => meeting.cancelled === false && this.service.isMyMeeting(meeting),
      );
      const open = mine.filter(({ confirmed }) => !confirmed);
      const isAwaiting = (meeting: StandingMeeting) =>
        !this.service.isMeetingAccepted(meeting) || this.hasChangesToReview(meeting);
      return {
        awaiting: open.filter(isAwaiting),
        waiting: open.filter((meeting) => !isAwaiting(meeting)),
        confirmed: mine.filter(({ confirmed }) => confirmed),
        cancelled: cancelled.filter((meeting) => this.service.isMyMeeting(meeting)),
      };
    },
  );

  readonly tabs = derived(
    () => [this.lists()],
    ({ awaiting, waiting, confirmed, cancelled }) => [
      {
        text: 'MEETINGS_TAB_OUTSTANDING' as TranslationKey,
        values: { number_outstanding: awaiting.length + waiting.length },
        icon: 'access_time',
        label: 'PENDING',
        empty: 'MEETINGS_NO_PENDING_RESULTS' as TranslationKey,
        meetings: awaiting,
        /** The meetings that others have to answer. */
        waiting,
      },
      {
        text: 'MEETINGS_TAB_ACCEPTED' as TranslationKey,
        values: { number_accepted: confirmed.length },
        icon: 'check_circle',
        label: 'CONFIRMED',
        empty: 'MEETINGS_NO_CONFIRMED_RESULTS' as TranslationKey,
        meetings: confirmed,
      },
      {
        text: 'MEETINGS_TAB_CANCELLED' as TranslationKey,
        values: { number_cancelled: cancelled.length },
        icon: 'cancel',
        label: 'CANCELLED',
        empty: 'MEETINGS_NO_CANCELED_RESULTS' as TranslationKey,
        meetings: cancelled,
      },
    ],
  );

  $onInit(): void {
    this.navigation.stamp();
  }

  /** Whoever sees the list needs no banner, nor one for what joins it. */
  $doCheck(): void {
    if (this.banner.messages.size > 0) this.banner.dismissAll();
  }

  private hasChangesToReview(meeting: StandingMeeting): boolean {
    return (
      meeting.created_by === this.txMeetings.getPersonId() &&
      this.txMeetings.getMeetingRevisions(meeting).length > 0
    );
  }
}

import { inject, Injectable, later } from '@app/kit';
import { People } from '@app/data/people/people.models';
import type { TranslationKey } from '@app/shared/languages/languages';
import type { Meeting } from './meetings.models';
import { MeetingsService } from './meetings.service';

declare module '@app/kit' {
  interface Services {
    $txMeetingsNotifications: MeetingsNotificationsService;
  }
}

@Injectable('$txMeetingsNotifications')
export class MeetingsNotificationsService {
  private readonly $translate = inject('$translate');
  private readonly dialogs = later('$txDialog');
  private readonly people = inject(People).cache;
  private readonly service = inject(MeetingsService);
  private readonly token = inject('$txAuthToken');

  getPendingMeetings(): readonly Meeting[] {
    return this.service.getPendingMeetings();
  }

  isMyMeeting(meeting: Meeting): boolean {
    return this.service.isMyMeeting(meeting);
  }

  isMeetingAccepted(meeting: Meeting): boolean {
    return this.service.isMeetingAccepted(meeting);
  }

  /** Organisers decide who may invite others. */
  isSchedulingDisabled(): boolean {
    if (!this.token.isAuthenticated()) return false;
    return !this.people.single(this.token.getPerson()?.id)?.meetings_can_invite;
  }

  /** Settles when the attendee has read it. */
  sendSchedulingDisabledDialog(): Promise<unknown> {
    const text = (key: TranslationKey) => this.$translate.instant(key);
    return this.dialogs().ask(
      {
        title: text('MEETING_SCHEDULE_DISABLED_DIALOG_TITLE'),
        content: text('MEETING_SCHEDULE_DISABLED_DIALOG_CONTENT'),
      },
      [{ text: text('MEETING_SCHEDULE_DISABLED_DIALOG_CLOSE'), value: true }],
    ).result;
  }
}

import { inject, Injectable } from '@app/kit';
import { People } from '@app/data/people/people.models';
import type { TranslationKey } from '@app/shared/languages/languages';

declare module '@app/kit' {
  interface Services {
    $txMeetingsNotifications: MeetingsNotificationsService;
  }
}

@Injectable('$txMeetingsNotifications')
export class MeetingsNotificationsService {
  private readonly $translate = inject('$translate');
  private readonly dialogs = inject('$txDialog');
  private readonly people = inject(People).cache;
  private readonly token = inject('$txAuthToken');

  /** Organisers decide who may invite others. */
  isSchedulingDisabled(): boolean {
    if (!this.token.isAuthenticated()) return false;
    return !this.people.single(this.token.getPerson()?.id)?.meetings_can_invite;
  }

  /** Settles when the attendee has read it. */
  sendSchedulingDisabledDialog(): Promise<unknown> {
    const text = (key: TranslationKey) => this.$translate.instant(key);
    return this.dialogs.ask(
      {
        title: text('MEETING_SCHEDULE_DISABLED_DIALOG_TITLE'),
        content: text('MEETING_SCHEDULE_DISABLED_DIALOG_CONTENT'),
      },
      [{ text: text('MEETING_SCHEDULE_DISABLED_DIALOG_CLOSE'), value: true }],
    ).result;
  }
}

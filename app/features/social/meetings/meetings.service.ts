import { map, type Observable } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import {
  $txMeetings,
  $txMeetingsRevisions,
  type Meeting,
  type MeetingRecord,
} from './meetings.models';

declare module '@app/kit' {
  interface Services {
    MeetingsService: MeetingsService;
  }
}

type Selected = Pick<MeetingRecord, 'selected_revision'>;
const NONE: readonly Meeting[] = [];

/** Tells which meetings are the attendee's, by the revision that counts. */
@Injectable('MeetingsService')
export class MeetingsService {
  private readonly meetings = inject($txMeetings).cache;
  private readonly revisions = inject($txMeetingsRevisions).cache;
  private readonly token = inject('$txAuthToken');

  /** The meetings that wait for the attendee's answer: the same list until it changes. */
  getPendingMeetings(): readonly Meeting[] {
    if (!this.token.getPerson()) return NONE;
    return this.meetings.query(
      { cancelled: false },
      (meeting) => this.isMyMeeting(meeting) && !this.isMeetingAccepted(meeting),
    );
  }

  /** How many wait for an answer: now, and after each change. */
  getBadgeNumber(): Observable<number> {
    return this.meetings.observer.pipe(map(() => this.getPendingMeetings().length));
  }

  isMyMeeting(meeting: Selected): boolean {
    return this.amIn('participants', meeting);
  }

  isMeetingAccepted(meeting: Selected): boolean {
    return this.amIn('accepted_by', meeting);
  }

  isMeetingsEnabled(app: Pick<AppRecord, 'meetings_enabled'> | undefined): boolean {
    return !!app?.meetings_enabled;
  }

  private amIn(list: 'participants' | 'accepted_by', { selected_revision }: Selected): boolean {
    const me = this.token.getPerson()?.id;
    return me !== undefined && !!this.revisions.single(selected_revision)?.[list].includes(me);
  }
}

import { Component, inject } from '@app/kit';
import '@app/features/agenda/maps';
import { MeetingTimes } from '../meeting-times.service';
import type { MeetingsComponent } from '../meetings.component';
import {
  $txMeetingsLocations,
  $txMeetingsRevisions,
  type MeetingPlace,
  type MeetingRecord,
  type MeetingRevision,
} from '../meetings.models';
import template from './meeting-card.component.html';
import style from './meeting-card.component.css';

/** What a meeting is about, when and where. A tap opens it, except in a dialog, where it only shows. */
@Component({
  selector: 'txMeetingsManageDetailCard',
  inputs: { meeting: '<' },
  require: { txMeetings: '?^^txMeetings' },
  template,
  style,
})
export class MeetingCardComponent {
  meeting!: MeetingRecord;
  txMeetings?: MeetingsComponent | null;
  readonly times = inject(MeetingTimes);
  private readonly places = inject($txMeetingsLocations).cache;
  private readonly revisions = inject($txMeetingsRevisions).cache;

  getRevision(): MeetingRevision | undefined {
    return this.revisions.single(this.meeting.selected_revision);
  }

  getPlace(): MeetingPlace | undefined {
    return this.places.single(this.getRevision()?.location);
  }

  /** How many changes the creator has to decide on. */
  getRequested(): number {
    const isCreator = this.meeting.created_by === this.txMeetings?.getPersonId();
    return isCreator ? this.txMeetings!.getMeetingRevisions(this.meeting).length : 0;
  }

  hasRequestedChange(): boolean {
    const selected = this.getRevision();
    const me = this.txMeetings?.getPersonId();
    if (!selected || me === undefined || this.txMeetings!.isConfirmed(selected)) return false;
    return this.txMeetings!.getMeetingRevisions(this.meeting).some(
      ({ id, proposed_by }) => proposed_by === me && id > selected.id,
    );
  }
}

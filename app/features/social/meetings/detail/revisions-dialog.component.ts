import { Component, inject } from '@app/kit';
import '@app/shared/dialogs/dialog-close.component';
import type { Dialog } from '@app/shared/dialogs/dialog';
import '../meeting-card/meeting-card.component';
import { MeetingTimes } from '../meeting-times.service';
import { $txMeetingsLocations, type MeetingRevision } from '../meetings.models';
import '../time-slots.service';
import type { RequestedChanges } from './revisions-dialog.service';
import template from './revisions-dialog.component.html';
import style from './revisions-dialog.component.css';

/** What a requested change would change; the rest is left out. */
interface ChangeRow {
  id: number;
  name?: string;
  place?: string;
  time?: { day: string; hours: string };
  message?: string;
}

@Component({
  selector: 'txMeetingsRevisions',
  inputs: { changes: '<', dialog: '<' },
  template,
  style,
})
export class RevisionsDialogComponent {
  changes!: RequestedChanges;
  dialog!: Dialog<number>;
  /** The chosen revision's id. */
  selected!: number;
  /** The changes as they were when the dialog opened. */
  filtered_revisions: ChangeRow[] = [];

  private readonly people = inject('$txMeetingsService');
  private readonly places = inject($txMeetingsLocations).cache;
  private readonly times = inject(MeetingTimes);

  $onInit(): void {
    this.selected = this.changes.selected_meeting.selected_revision;
    this.filtered_revisions = this.changes.revisions.map((revision) => this.getChanges(revision));
  }

  private getChanges(revision: MeetingRevision): ChangeRow {
    const { selected_revision } = this.changes;
    const { id, location, message, proposed_by } = revision;
    const isOther = (field: 'location' | 'message') => revision[field] !== selected_revision[field];
    const isOtherTime = +revision.start !== +selected_revision.start;
    return {
      id,
      name: this.people.getPersonName(proposed_by),
      place: isOther('location') ? this.places.single(location)?.getTitle() : undefined,
      time: isOtherTime
        ? { day: this.times.day(revision.start), hours: this.times.hours(revision) }
        : undefined,
      message: isOther('message') ? message : undefined,
    };
  }
}

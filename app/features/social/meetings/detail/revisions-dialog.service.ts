import { inject, Injectable } from '@app/kit';
import type { Meeting, MeetingRevision } from '../meetings.models';
import { RevisionsDialogComponent } from './revisions-dialog.component';

declare module '@app/kit' {
  interface Services {
    $txMeetingsRevisionsDialog: RevisionsDialogService;
  }
}

export interface RequestedChanges {
  revisions: readonly MeetingRevision[];
  selected_meeting: Meeting;
  selected_revision: MeetingRevision;
}

/** Lets a meeting's creator choose among the changes that others have asked for. */
@Injectable('$txMeetingsRevisionsDialog')
export class RevisionsDialogService {
  private readonly dialogs = inject('$txDialog');

  /** Gives the chosen revision's id, or nothing when the dialog was dismissed. */
  show(changes: RequestedChanges): Promise<number | undefined> {
    return this.dialogs.open(RevisionsDialogComponent, {
      label: 'Set Changes',
      inputs: { changes },
    }).result;
  }
}

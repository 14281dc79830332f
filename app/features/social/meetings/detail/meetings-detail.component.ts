import { Component, inject } from '@app/kit';
import { ownRecords } from '@app/features/account/profile';
import '@app/shared/records/records-notice.component';
import '../meeting-card/meeting-card.component';
import { MeetingsFetcherService } from '../meetings-fetcher.service';
import type { MeetingsComponent } from '../meetings.component';
import { $txMeetings, type Meeting, type MeetingRevision } from '../meetings.models';
import { MeetingsService } from '../meetings.service';
import './participant-list.component';
import './revisions-dialog.service';
import template from './meetings-detail.component.html';
import style from './meetings-detail.component.css';

/** One of the attendee's meetings, and what they can do about it. */
@Component({
  selector: 'txMeetingsManageDetail',
  inputs: { meetingId: '<' },
  require: { txApp: '^^txApp', txMeetings: '^^txMeetings' },
  template,
  style,
})
export class MeetingsDetailComponent {
  meetingId!: string;
  txMeetings!: MeetingsComponent;

  private readonly $state = inject('$state');
  private readonly dialog = inject('$txMeetingsRevisionsDialog');
  private readonly fetcher = inject(MeetingsFetcherService);
  private readonly meetings = inject($txMeetings).cache;
  private readonly navigation = inject('$txNavigation');
  private readonly routes = inject('MeetingsRoutes');
  private readonly service = inject(MeetingsService);

  readonly records = ownRecords({
    record: {
      cached: () => this.getMeeting(),
      ask: (app) => this.fetcher.fetchMeeting(app, this.meetingId),
    },
  });

  $onInit(): void {
    this.navigation.stamp();
  }

  /** Nothing for a meeting of others. */
  getMeeting(): Meeting | undefined {
    const meeting = this.meetings.single(this.meetingId);
    return meeting && this.service.isMyMeeting(meeting) ? meeting : undefined;
  }

  getRevision(): MeetingRevision {
    return this.txMeetings.getMeetingRevision(this.getMeeting()!.selected_revision)!;
  }

  isCreator(): boolean {
    return this.getMeeting()!.created_by === this.txMeetings.getPersonId();
  }

  hasAccepted(): boolean {
    return this.service.isMeetingAccepted(this.getMeeting()!);
  }

  isConfirmed(): boolean {
    return this.txMeetings.isConfirmed(this.getRevision());
  }

  getRequested(): readonly MeetingRevision[] {
    return this.isCreator() ? this.txMeetings.getMeetingRevisions(this.getMeeting()!) : [];
  }

  async chooseChange(): Promise<void> {
    const selected_revision = await this.dialog.show({
      revisions: this.getRequested(),
      selected_meeting: this.getMeeting()!,
      selected_revision: this.getRevision(),
    });
    // The meeting may have changed while the dialog was open, or all may have accepted it as it is.
    const meeting = this.getMeeting();
    if (!selected_revision || !meeting) return;
    if (!this.getRequested().some(({ id }) => id === selected_revision)) return;
    await this.txMeetings.setSelectedRevision({ ...meeting, selected_revision });
  }

  change(): void {
    const revisionId = this.getMeeting()!.selected_revision;
    void this.$state.go(this.routes.MEETINGS_SCHEDULE_PEOPLE, { revisionId });
  }
}

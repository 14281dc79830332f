import { Component, derived, inject } from '@app/kit';
import { forgetAnswers } from '@app/data/loading/throttle';
import { People, type Person } from '@app/data/people/people.models';
import { askAfterLoss } from '@app/data/requests/send-once';
import { ownRecords } from '@app/features/account/profile';
import { Pindrop, VenueMap } from '@app/features/agenda/maps/maps.models';
import type { Moment } from '@app/shared/dates/dates';
import type { TranslationKey } from '@app/shared/languages/languages';
import { holdTaps } from '@app/shared/navigation/hold-taps';
import type { AppComponent } from '@app/shell/app/app.component';
import { MeetingTimes } from './meeting-times.service';
import { MeetingsFetcherService } from './meetings-fetcher.service';
import {
  $txMeetings,
  $txMeetingsLocations,
  $txMeetingsRevisions,
  type Meeting,
  type MeetingRecord,
  type MeetingRevision,
} from './meetings.models';
import { MeetingsService } from './meetings.service';
import './time-slots.service';
import type { Participant } from './time-slots.service';

/** A meeting that was not cancelled. */
export interface StandingMeeting extends MeetingRecord {
  /** All who take part have accepted it. */
  confirmed?: boolean;
  revisions?: unknown;
}

/** Around all screens of meetings: loads their records, and sends what the attendee decides. */
@Component({
  selector: 'txMeetings',
  require: { txApp: '^^txApp' },
  template: '<ui-view></ui-view>',
  style: 'tx-meetings { display: block; position: relative; height: 100%; }',
})
export class MeetingsComponent {
  txApp!: Pick<AppComponent, 'getApp' | 'getUrlName'>;
  /** A decision is on its way: another one would cross it. */
  isBusy = false;

  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly Meetings = inject($txMeetings);
  private readonly dialogs = inject('$txDialog');
  private readonly failures = inject('$txFailures');
  private readonly fetcher = inject(MeetingsFetcherService);
  private readonly host = inject('$element')[0]!;
  private readonly maps = inject(VenueMap).cache;
  private readonly mine = inject(MeetingsService);
  private readonly notifications = inject('$txMeetingsNotifications');
  private readonly people = inject(People).cache;
  private readonly pins = inject(Pindrop).cache;
  private readonly places = inject($txMeetingsLocations).cache;
  private readonly revisions = inject($txMeetingsRevisions).cache;
  private readonly routes = inject('MeetingsRoutes');
  private readonly service = inject('$txMeetingsService');
  private readonly times = inject(MeetingTimes);
  private readonly toast = inject('$txToast');
  private readonly token = inject('$txAuthToken');

  readonly records = ownRecords({
    lists: {
      meetings: (app) => this.fetcher.fetchMeetings(app),
      places: (app) => this.fetcher.fetchPlaces(app),
    },
  });

  private readonly standing = derived(
    () => [this.getMeetings(), this.revisions.query()],
    (meetings) =>
      meetings.map((meeting): StandingMeeting => {
        const selected = this.getMeetingRevision(meeting.selected_revision);
        return selected ? { ...meeting, confirmed: this.isConfirmed(selected) } : meeting;
      }),
  );

  get proto(): readonly StandingMeeting[] {
    return this.standing();
  }

  getTimezone(): string | undefined {
    return this.txApp.getApp()?.timezone;
  }

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  /** Nothing until the attendee's own record is there. */
  getPersonId(): number | undefined {
    return this.token.getPerson()?.id;
  }

  getMeetings(): readonly Meeting[] {
    return this.Meetings.cache.query(({ cancelled }) => !cancelled);
  }

  getMeeting(id: number | string | undefined): Meeting | undefined {
    return this.Meetings.cache.single(id);
  }

  getMeetingRevision(id: number | string): MeetingRevision | undefined {
    return this.revisions.single(id);
  }

  /** The changes that others than its creator have asked for; none once all have accepted it as it is. */
  getMeetingRevisions(meeting: MeetingRecord): readonly MeetingRevision[] {
    const selected = this.getMeetingRevision(meeting.selected_revision);
    if (selected && this.isConfirmed(selected)) return [];
    return this.revisions.query(
      { meeting_proposal: meeting.id },
      (revision) =>
        !this.isSelected(revision, meeting) && revision.proposed_by !== meeting.created_by,
    );
  }

  isConfirmed({ accepted_by, participants }: MeetingRevision): boolean {
    return accepted_by.length === participants.length;
  }

  isSelected({ id }: MeetingRevision, { selected_revision }: MeetingRecord): boolean {
    return id === selected_revision;
  }

  getStatus(isConfirmed: boolean): boolean {
    return this.proto.some(({ confirmed }) => confirmed === isConfirmed);
  }

  getExpandIcon(isExpanded: boolean): string {
    return isExpanded ? 'expand_less' : 'expand_more';
  }

  isDetailState(): boolean {
    return this.$state.current.name === this.routes.MEETINGS_MANAGE_DETAIL;
  }

  getPeopleParticipants(ids: readonly number[]): readonly Person[] {
    return this.people.query(ids);
  }

  getParticipants(revision: MeetingRevision | undefined): Participant[] | undefined {
    return this.service.getParticipants(revision);
  }

  getPersonName(person: Person | number | undefined): string | undefined {
    return this.service.getPersonName(person);
  }

  /** "2027-05-05", as the event's calendar says. */
  dateFilter(time: Moment): string | undefined {
    return this.times.nameOfDay(time);
  }

  getLocationCacheTitle(id: number | null | undefined): string | undefined {
    const place = this.places.single(id);
    return place && (place.custom_location || this.getLocationTitle(place.location));
  }

  getLocationTitle(id: number | null): string | undefined {
    return (this.maps.single(id) ?? this.pins.single(id))?.getTitle();
  }

  acceptMeeting(meeting: Meeting): Promise<void> {
    const isDone = () => this.isAccepted(meeting);
    return this.once(() => this.send(() => this.accept(meeting), isDone));
  }

  declineMeeting({ id }: Pick<Meeting, 'id'>): Promise<void> {
    return this.once(async () => {
      if (!(await this.isSure('MEETINGS_DIALOG_DECLINE_TITLE', 'MEETINGS_DIALOG_DECLINE_CONTENT')))
        return;
      await this.end('decline', id);
      this.say('MEETINGS_DIALOG_DECLINE_SUCCESS');
      // The attendee may have gone on to something else.
      const isShown = this.isDetailState() && Number(this.$state.params['meetingId']) === id;
      if (isShown) this.goToManage();
    });
  }

  cancelMeeting(id: number): Promise<void> {
    return this.once(async () => {
      if (!(await this.isSure('MEETINGS_DIALOG_CANCEL_TITLE', 'MEETINGS_DIALOG_CANCEL_CONTENT')))
        return;
      await this.end('cancel', id);
      this.say('MEETINGS_DIALOG_CANCEL_SUCCESS');
    });
  }

  /** With a revision, that one counts from now on. The cached meeting stays as it was until the server agrees. */
  async saveCurrentMeeting(meeting: StandingMeeting, revision?: MeetingRevision): Promise<void> {
    const app = this.getAppUrl();
    const { confirmed, revisions, ...fields } = meeting;
    const changed = new this.Meetings({ ...fields, app });
    if (revision) {
      changed.selected_revision = revision.id;
      changed.participants = revision.participants;
    }
    this.Meetings.cache.push(await changed.$save(), app);
    this.say('MEETINGS_TOAST_SAVE_SUCCESS');
  }

  /** The creator agrees to what somebody else has proposed. */
  setSelectedRevision(meeting: StandingMeeting): Promise<void> {
    const change = async () => {
      await this.saveCurrentMeeting(meeting, this.getMeetingRevision(meeting.selected_revision));
      await this.accept(meeting);
    };
    return this.once(() => this.send(change, () => this.isAccepted(meeting)));
  }

  goToSchedule(): void {
    if (this.notifications.isSchedulingDisabled()) {
      void this.notifications.sendSchedulingDisabledDialog();
    } else void this.$state.go(this.routes.MEETINGS_SCHEDULE);
  }

  goToManage(): void {
    void this.$state.go(this.routes.MEETINGS_MANAGE);
  }

  goToDetail(meetingId: number): void {
    void this.$state.go(this.routes.MEETINGS_MANAGE_DETAIL, { meetingId });
  }

  private async once(decide: () => Promise<void>): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    try {
      await decide();
    } catch (failure) {
      this.failures.tell(failure);
    }
    this.isBusy = false;
    // Another button may have come in the place of the one that was tapped.
    holdTaps(this.host);
  }

  /** `isDone` tells whether the server has it, though the answer was lost. */
  private async send(request: () => Promise<void>, isDone: () => boolean): Promise<void> {
    try {
      await request();
    } catch (failure) {
      await askAfterLoss(() => {
        forgetAnswers();
        return this.fetcher.fetchMeetings(this.getAppUrl());
      });
      if (!isDone()) throw failure;
    }
  }

  private end(how: 'cancel' | 'decline', id: number): Promise<void> {
    const app = this.getAppUrl();
    const request = async () => {
      this.Meetings.cache.push(await this.Meetings[how]({ app, id }, { app, id }).$promise, app);
    };
    return this.send(request, () => !!this.getMeeting(id)?.cancelled);
  }

  private isAccepted({ id, selected_revision }: StandingMeeting): boolean {
    const latest = this.getMeeting(id);
    return latest?.selected_revision === selected_revision && this.mine.isMeetingAccepted(latest);
  }

  private async accept({ id }: Pick<Meeting, 'id'>): Promise<void> {
    const app = this.getAppUrl();
    this.revisions.push(await this.Meetings.accept({ app, id }, { app, id }).$promise, app);
  }

  private isSure(title: TranslationKey, content: TranslationKey): Promise<boolean | undefined> {
    const text = (key: TranslationKey) => this.$translate.instant(key);
    // Not by "Cancel", which would keep the meeting that the question is about to cancel.
    return this.dialogs.ask({ title: text(title), content: text(content) }, [
      { text: text('VIDEO_CALL_BLOCK_DIALOG_NO'), value: false },
      { text: text('VIDEO_CALL_BLOCK_DIALOG_YES'), value: true },
    ]).result;
  }

  private say(key: TranslationKey): void {
    void this.toast.success(this.$translate.instant(key));
  }
}

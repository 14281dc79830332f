import type { IFormController } from 'angular';
import { Component, inject, lifetime } from '@app/kit';
import { sendOnce, type Attempt } from '@app/data/requests/send-once';
import { holdTaps } from '@app/shared/navigation/hold-taps';
import '@app/shared/records/records-notice.component';
import type { TranslationKey } from '@app/shared/languages/languages';
import { MeetingTimes } from '../meeting-times.service';
import { MeetingsFetcherService } from '../meetings-fetcher.service';
import type { MeetingsComponent } from '../meetings.component';
import {
  $txMeetings,
  $txMeetingsLocations,
  $txMeetingsRevisions,
  type Meeting,
  type MeetingRevision,
} from '../meetings.models';
import { MeetingsService } from '../meetings.service';
import type { Slot } from '../time-slots.service';
import template from './meetings-schedule.component.html';
import style from './meetings-schedule.component.css';
import { SentStepsService } from './sent-steps.service';

/** What has been chosen so far: of a new meeting, or of a change to one that has a `meeting_proposal`. */
type Draft = Pick<MeetingRevision, 'participants'> &
  Partial<
    Pick<
      MeetingRevision,
      | 'start'
      | 'end'
      | 'location'
      | 'custom_location'
      | 'message'
      | 'meeting_proposal'
      | 'proposed_by'
    >
  >;

interface Buttons {
  back?: boolean;
  next?: boolean;
  /** The step lacks something. */
  disabled?: boolean;
  save?: boolean;
  submit_text?: TranslationKey;
}

/** Leads through the steps in which a meeting is asked for or changed, and keeps what was chosen in them. */
@Component({
  selector: 'txMeetingsSchedule',
  require: { txMeetings: '^^txMeetings' },
  template,
  style,
})
export class MeetingsScheduleComponent {
  txMeetings!: MeetingsComponent;
  form?: IFormController;
  /** Nothing while the meeting that shall be changed is still loading. */
  meeting?: Draft;
  title = '';
  /** The chosen day in the event's time zone, "2027-05-05". */
  date?: string;
  show_title = false;
  submitting = false;

  private readonly $state = inject('$state');
  private readonly Meetings = inject($txMeetings);
  private readonly Revisions = inject($txMeetingsRevisions);
  private readonly failures = inject('$txFailures');
  private readonly host = inject('$element')[0]!;
  private readonly fetcher = inject(MeetingsFetcherService);
  private readonly life = lifetime();
  private readonly navigation = inject('$txNavigation');
  private readonly places = inject($txMeetingsLocations).cache;
  private readonly routes = inject('MeetingsRoutes');
  private readonly sentSteps = inject(SentStepsService);
  private readonly service = inject(MeetingsService);
  private readonly times = inject(MeetingTimes);
  private readonly steps: readonly string[] = [
    this.routes.MEETINGS_SCHEDULE_PEOPLE,
    this.routes.MEETINGS_SCHEDULE_DATE,
    this.routes.MEETINGS_SCHEDULE_LOCATION,
    this.routes.MEETINGS_SCHEDULE_MESSAGE,
    this.routes.MEETINGS_SCHEDULE_SUMMARY,
  ];
  private readonly attempt: Attempt<string> = {};
  private revisionId?: string;
  private isEntered = false;

  $onInit(): void {
    this.navigation.stamp();
    const { personId, revisionId } = this.$state.params;
    this.revisionId = revisionId;
    if (revisionId) return;
    this.show_title = true;
    const invitee = parseInt(personId, 10);
    this.meeting = { participants: invitee ? [invitee] : [] };
  }

  /** The attendee's own record may come later than the screen. */
  $doCheck(): void {
    const me = this.getPersonId();
    if (me === undefined) return;
    if (this.revisionId) this.startChange(this.revisionId, me);
    const { meeting } = this;
    if (meeting && !meeting.participants.includes(me)) {
      meeting.participants = [me, ...meeting.participants];
    }
  }

  /** What shall be changed, as it is by now. */
  get current_meeting(): Meeting | undefined {
    return this.txMeetings.getMeeting(this.meeting?.meeting_proposal);
  }

  /** When the meeting that shall be changed takes place by now. */
  getStandingTime(): Date | undefined {
    const { current_meeting } = this;
    return (
      current_meeting &&
      this.txMeetings.getMeetingRevision(current_meeting.selected_revision)?.start
    );
  }

  getAppUrl(): string {
    return this.txMeetings.getAppUrl();
  }

  navigate(direction: string): void {
    this.go(this.steps[this.getStep() + (direction === 'forward' ? 1 : -1)]!);
  }

  /**
   * For each step as it opens: notes it for "back", once each in their order, whichever way the attendee came. After a
   * reload nothing is chosen: tells whether that has led away, to the first step that lacks something.
   */
  enter(): boolean {
    const getNoted = () => this.steps.indexOf(this.navigation.getCurrentState()?.name ?? '');
    while (getNoted() >= this.getStep()) this.navigation.forget();
    // Its buttons lie where those of the step before did.
    holdTaps(this.host);
    this.navigation.stamp();
    const { date, meeting } = this;
    const isAlone = !meeting!.participants.some((id) => id !== this.getPersonId());
    const lacking = [isAlone, !date, !meeting!.start].indexOf(true);
    const isFirst = !this.isEntered;
    this.isEntered = true;
    if (lacking < 0 || lacking >= this.getStep()) return false;
    if (isFirst) this.go(this.steps[lacking]!, true);
    else {
      // "Back" has come to a step from before the reload.
      this.navigation.forget();
      history.back();
    }
    return true;
  }

  /** `isPassing`: the attendee has not seen this step, and "back" must not lead to it. */
  go(step: string, isPassing = false): void {
    if (isPassing) this.navigation.forget();
    void this.$state.go(step, {}, { location: isPassing ? 'replace' : true });
  }

  checkButtonVisibility(): Buttons {
    const { participants, start } = this.meeting!;
    switch (this.$state.current.name) {
      case this.routes.MEETINGS_SCHEDULE_PEOPLE:
        return { next: true, disabled: participants.length < 2 };
      case this.routes.MEETINGS_SCHEDULE_DATE:
        return {
          back: !this.isExistingMeetingAndUserIsNotCreator(),
          next: true,
          disabled: !this.date,
        };
      case this.routes.MEETINGS_SCHEDULE_LOCATION:
        return { back: true, next: true, disabled: !start };
      case this.routes.MEETINGS_SCHEDULE_MESSAGE:
        return { back: true, next: true, disabled: !this.title || this.form?.$invalid };
      default:
        return {
          back: true,
          save: true,
          submit_text: this.isMeetingCreator()
            ? 'MEETINGS_SCHEDULE_SEND_CHANGES'
            : 'MEETINGS_SCHEDULE_SEND_CHANGES_REQUEST',
        };
    }
  }

  isMeetingCreator(): boolean {
    const { current_meeting } = this;
    return !!current_meeting && current_meeting.created_by === this.getPersonId();
  }

  showTitle(): boolean {
    return this.isMeetingCreator() || this.show_title;
  }

  /** Whom the meeting is with is settled then. */
  isExistingMeetingAndUserIsNotCreator(): boolean {
    const isOthers = !!this.meeting?.meeting_proposal && !this.isMeetingCreator();
    return isOthers || !!this.$state.params['personId'];
  }

  invite(person: number): void {
    // Who is asked in another one's place may not be free then.
    if (!this.meeting!.participants.includes(person)) this.forgetTime();
    const me = this.getPersonId();
    this.meeting!.participants = me === undefined ? [person] : [me, person];
  }

  chooseDate(date: string, isPassing = false): void {
    // A time on another day no longer counts, be it the one that shall be changed.
    const { start } = this.meeting!;
    if (start && this.times.nameOfDay(start) !== date) this.forgetTime();
    this.date = date;
    this.go(this.routes.MEETINGS_SCHEDULE_LOCATION, isPassing);
  }

  chooseSlot(place: number, { start, end }: Slot): void {
    const custom_location = this.places.single(place)?.custom_location ?? '';
    Object.assign(this.meeting!, { start, end, location: place });
    if (this.meeting!.meeting_proposal) this.meeting!.custom_location = custom_location;
    this.go(this.routes.MEETINGS_SCHEDULE_MESSAGE);
  }

  /** What was entered stays until the server has it. */
  async submit(): Promise<void> {
    if (this.submitting || this.getPersonId() === undefined) return;
    this.submitting = true;
    const { meeting_proposal } = this.meeting!;
    try {
      await (meeting_proposal ? this.sendChange() : this.sendMeeting());
    } catch (failure) {
      this.submitting = false;
      this.failures.tell(failure);
      const isTaken = (failure as { status?: number } | undefined)?.status === 409;
      if (isTaken && (await this.life.stays())) this.chooseAgain();
      return;
    }
    const stays = await this.life.stays();
    this.submitting = false;
    if (!stays) return;
    const { MEETINGS_MANAGE, MEETINGS_MANAGE_DETAIL, MEETINGS_SCHEDULE } = this.routes;
    const [name, params] = meeting_proposal
      ? [MEETINGS_MANAGE_DETAIL, { meetingId: meeting_proposal }]
      : [MEETINGS_MANAGE, {}];
    this.sentSteps.passOver();
    while (this.navigation.getCurrentState()?.name.startsWith(MEETINGS_SCHEDULE)) {
      this.navigation.forget();
    }
    void this.$state.go(name, params, { location: 'replace' });
  }

  /** Somebody else was faster. The step reads anew which times are free. */
  private chooseAgain(): void {
    this.forgetTime();
    this.go(this.routes.MEETINGS_SCHEDULE_LOCATION);
  }

  private forgetTime(): void {
    this.meeting!.start = this.meeting!.end = undefined;
  }

  /** Where only the answer was lost, a second request would find the time taken, by the first one. */
  private once<T extends { readonly id: number }>(
    save: () => PromiseLike<T>,
    getListed: () => readonly T[],
    revisionOf: (record: T) => MeetingRevision | undefined,
  ): Promise<T> {
    const isSent = (record: T, plan: string) => planOf(revisionOf(record)) === plan;
    const ask = () => this.fetcher.fetchMeetings(this.getAppUrl());
    const plan = planOf({ ...this.meeting!, proposed_by: this.getPersonId() })!;
    return sendOnce(this.attempt, plan, { getListed, isSent, ask }, save);
  }

  private async sendMeeting(): Promise<void> {
    const app = this.getAppUrl();
    const written = new this.Meetings({ ...this.getFields(), title: this.title, app });
    const meeting = await this.once(
      () => written.$save(),
      () => this.txMeetings.getMeetings(),
      ({ selected_revision }) => this.txMeetings.getMeetingRevision(selected_revision),
    );
    this.Meetings.cache.push(meeting, app);
    const id = meeting.selected_revision;
    // The revision's own message brings it, too.
    const revision = await this.Revisions.get({ app, id }).$promise.catch(() => undefined);
    if (revision) this.Revisions.cache.push(revision, app);
  }

  /** A change by the creator counts at once; others ask for it. */
  private async sendChange(): Promise<void> {
    const app = this.getAppUrl();
    const meeting = this.isMeetingCreator() && { ...this.current_meeting!, title: this.title };
    const written = new this.Revisions({ ...this.getFields(), app });
    const { meeting_proposal } = written;
    const revision = await this.once(
      () => written.$save(),
      () => this.Revisions.cache.query({ meeting_proposal }),
      (each) => each,
    );
    this.Revisions.cache.push(revision, app);
    if (meeting) await this.txMeetings.saveCurrentMeeting(meeting, revision);
  }

  private getFields(): Draft {
    return { ...this.meeting!, message: this.meeting!.message || undefined };
  }

  private startChange(id: string, me: number): void {
    const revision = this.txMeetings.getMeetingRevision(id);
    const meeting = revision && this.txMeetings.getMeeting(revision.meeting_proposal);
    if (meeting && this.service.isMyMeeting(meeting)) {
      const { participants, start, end, custom_location, meeting_proposal, location } = revision;
      const kept = { participants, start, end, custom_location, meeting_proposal, location };
      this.meeting = { ...kept, proposed_by: me };
      this.title = meeting.title;
    } else if (this.txMeetings.records.lists.meetings === 'loaded') {
      this.go(this.routes.MEETINGS_MANAGE, true);
    } else return;
    this.revisionId = undefined;
  }

  private getPersonId(): number | undefined {
    return this.txMeetings.getPersonId();
  }

  private getStep(): number {
    return this.steps.indexOf(this.$state.current.name!);
  }
}

/** Whom, when and where somebody wants to meet. */
function planOf(draft: Draft | undefined): string | undefined {
  if (!draft) return undefined;
  const { location, participants, proposed_by, start } = draft;
  return [proposed_by, location, +start!, ...[...participants].sort()].join();
}

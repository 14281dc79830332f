import { isEqual } from 'es-toolkit';
import { firstValueFrom } from 'rxjs';
import { appOnShow } from '@app/data/app/app-on-show';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { records } from '@app/data/loading/records';
import { loggable } from '@app/data/requests/request-line';
import { Component, derived, inject, lifetime } from '@app/kit';
import { holdTaps } from '@app/shared/navigation/hold-taps';
import { focusOn } from '@app/shared/navigation/lost-focus';
import '@app/shared/records/records-notice.component';
import { ActionsService } from '@app/shell/actions/actions.service';
import { ObserversService } from '@app/shell/actions/observers.service';
import { TriggerHandlerService } from '@app/shell/actions/trigger-handler.service';
import { hasEnoughChoices, isAnswered, isMandatory } from '../answers';
import '../poll/poll-submit.component';
import '../poll/poll.component';
import { PollAnswersService } from '../poll-answers.service';
import { Poll, PollChoice, PollGroup, PollIntermission, type Answer } from '../surveys.models';
import './poll-complete.component';
import './poll-group-header.component';
import template from './poll-group.component.html';
import style from './poll-group.component.css';

/** Whoever comes back finds it. */
interface Progress {
  /** Who has answered last. Visitors have no name, and what they have begun goes along when somebody signs in. */
  by?: string;
  index: number;
  /** What is on show: organisers may add and remove something before it. */
  item?: string;
  answers: Answers;
  /** Those that the server has. */
  sent: Answers;
  /** The last one has been sent, and its thanks are still to be read. */
  isDone: boolean;
}

/** By the polls' ids. */
type Answers = Partial<Record<number, Answer>>;

const BEGINNING: Progress = {
  by: undefined,
  index: 0,
  item: undefined,
  answers: {},
  sent: {},
  isDone: false,
};

/** Leads through a survey, one question or page at a time. */
@Component({
  selector: 'txPollGroup',
  inputs: { pollGroupId: '<', objectId: '<?', contentType: '<?', onExit: '&?' },
  template,
  style,
})
export class PollGroupComponent {
  pollGroupId!: number;
  /** What the answers are about: a session's id and "session". */
  objectId?: number;
  contentType?: string | null;
  onExit?: () => void;

  private readonly $state = inject('$state');
  private readonly Choice = inject(PollChoice).cache;
  private readonly actions = inject(ActionsService);
  private readonly answers = inject(PollAnswersService);
  private readonly app = appOnShow();
  private readonly drafts = inject(DraftsService);
  private readonly failures = inject('$txFailures');
  private readonly fetcher = inject('$txPollService');
  private readonly groups = inject(PollGroup).cache;
  private readonly host = inject('$element')[0]!;
  private readonly intermissions = inject(PollIntermission).cache;
  private readonly life = lifetime();
  private readonly navigation = inject('$txNavigation');
  private readonly observers = inject(ObserversService);
  private readonly polls = inject(Poll).cache;
  private readonly routes = inject('SurveyRoutes');
  private readonly token = inject('$txAuthToken');
  private readonly triggers = inject(TriggerHandlerService);
  private isRead = false;
  private isThanking = false;
  /** The question or page that the attendee sees. */
  private seen?: string;

  /** Questions and pages in their common order; at the same place questions go first. */
  readonly getItems = derived(
    () => {
      const ofGroup = { pollgroup: this.pollGroupId };
      return [this.polls.query(ofGroup), this.intermissions.query(ofGroup)];
    },
    (polls, pages) => [...polls, ...pages].sort((a, b) => a.order - b.order),
  );

  /** The one on show, in a list: each gets elements of its own. */
  readonly getShown = derived(
    () => [this.getActiveItem()],
    (item) => (item ? [item] : []),
  );

  readonly records = records({
    record: {
      cached: () => (this.isComplete() && this.getActiveItem() ? this.getPollGroup() : undefined),
      ask: (app) => this.fetcher.fetch(app).then(() => (this.isRead = true)),
    },
    lists: {
      triggers: (app) =>
        Promise.all([
          firstValueFrom(this.actions.fetchActions(app)),
          firstValueFrom(this.observers.fetchObservers(app)),
        ]),
    },
  });

  $onInit(): void {
    this.navigation.stamp();
    // What a visitor has left may be somebody else's.
    const user = this.token.getUsername();
    const isOwn = !!user && user === this.progress.by;
    if (this.answers.isOpenedAnew() && !isOwn) this.beginAnew();
    this.progress.by = user;
  }

  $doCheck(): void {
    if (!this.isComplete() || this.getItems().length === 0) return;
    this.stayAtItem();
    this.followItem();
    const poll = this.getActivePoll();
    if (poll && this.answers.hasArrived(this.app, this.getGiven(poll))) void this.submitAnswer();
    // Its last answer came after the attendee had left.
    if (this.progress.isDone && !this.isThanking) void this.thank();
  }

  get progress(): Progress {
    return this.drafts.draft(this.app, this.place, BEGINNING);
  }

  /** Each session has answers of its own. */
  private get place(): string {
    return `survey ${this.pollGroupId} ${this.objectId ?? ''}`;
  }

  getPollGroup(): PollGroup | undefined {
    return this.groups.single(this.pollGroupId);
  }

  /** Pages that came without the questions between them would lead past those. */
  private isComplete(): boolean {
    return this.isRead || this.polls.query({ pollgroup: this.pollGroupId }).length > 0;
  }

  getActiveItem(): Poll | PollIntermission | undefined {
    return this.getItems()[this.progress.index];
  }

  getActivePoll(): Poll | undefined {
    const item = this.getActiveItem();
    return item?.getAPIModelName() === 'poll' ? (item as Poll) : undefined;
  }

  hasAccess(): boolean {
    return !this.getPollGroup()!.login_required || this.token.isAuthenticated();
  }

  isFirst(): boolean {
    return this.progress.index === 0;
  }

  isQuestionMandatory(): boolean {
    const poll = this.getActivePoll();
    return !!poll && isMandatory(poll);
  }

  isAnswerValid(): boolean {
    const poll = this.getActivePoll();
    const answer = poll && this.progress.answers[poll.id];
    return !!poll && isAnswered(poll, answer) && hasEnoughChoices(poll, answer!);
  }

  goPrev(): void {
    this.show(Math.max(0, this.progress.index - 1));
  }

  isLast(): boolean {
    return this.progress.index + 1 >= this.getItems().length;
  }

  /** `onContinue` follows what is shown behind the last question. */
  goNext(onContinue?: () => void): void {
    if (!this.isLast()) {
      this.show(this.progress.index + 1);
      return;
    }
    this.progress.isDone = true;
    void this.thank(onContinue);
  }

  goExit(): void {
    this.onExit?.();
  }

  isSending(): boolean {
    const poll = this.getActivePoll();
    return !!poll && this.answers.isSending(this.app, poll.id);
  }

  /** Sends the answer and goes on; what need not be answered may also be passed over. */
  async submitAnswer(): Promise<void> {
    const poll = this.getActivePoll();
    if (!poll || this.isSending()) return;
    if (!this.isAnswerValid()) {
      if (!isMandatory(poll)) this.goNext();
      return;
    }
    const answer = this.progress.answers[poll.id]!;
    // Whoever has gone back to it only goes on: sent once more, it would count twice.
    const isSent = isEqual(this.progress.sent[poll.id], answer);
    if (isSent && !this.answers.isTakenBack(this.app, poll.id)) return this.goNext();
    try {
      await this.answers.send(this.app, this.getGiven(poll));
    } catch (failure) {
      this.failures.tell(failure);
      return;
    }
    this.progress.sent[poll.id] = answer;
    const stays = await this.life.stays();
    const raise = () => this.raiseTriggers(poll, answer);
    const isAtPoll = this.getActivePoll()?.id === poll.id;
    // What may lead elsewhere waits until the thanks are read.
    if (isAtPoll && this.isLast()) return this.goNext(raise);
    // Whoever comes back later goes on from there, too.
    if (isAtPoll) this.goNext();
    if (stays) raise();
  }

  private getGiven({ id }: Poll) {
    return {
      poll: id,
      response: this.progress.answers[id],
      object_id: this.objectId ?? null,
      content_type: this.contentType ?? null,
    };
  }

  private beginAnew(): void {
    this.drafts.drop(this.app, this.place);
    for (const { id } of this.polls.query({ pollgroup: this.pollGroupId })) {
      this.answers.forget(this.app, id);
    }
  }

  private async thank(onContinue?: () => void): Promise<void> {
    this.isThanking = true;
    // Nobody who has gone elsewhere is led away by an answer: the thanks wait for the next visit.
    if (!(await this.life.stays())) return;
    this.life.onEnd(() => this.beginAnew());
    const message = this.getPollGroup()?.completion_message;
    // "Back" leads past the survey, which would begin anew.
    this.navigation.forget();
    const thanks = this.routes.SURVEY_MODULE_COMPLETE;
    void this.$state.go(thanks, { message, onContinue }, { location: 'replace' });
  }

  /** Organisers may change a survey while it is answered. */
  private stayAtItem(): void {
    const { progress } = this;
    const items = this.getItems();
    const place = items.findIndex((item) => nameOf(item) === progress.item);
    const hasBegun = progress.index > 0 || Object.keys(progress.answers).length > 0;
    // A question that was removed leaves its place to the next one.
    if (place >= 0 && hasBegun) progress.index = place;
    else progress.index = Math.min(progress.index, items.length - 1);
    progress.item = hasBegun ? nameOf(items[progress.index]!) : undefined;
  }

  private show(index: number): void {
    this.progress.index = index;
    this.progress.item = nameOf(this.getItems()[index]!);
  }

  /** Another one may come by a tap, by an answer that was late, or as organisers remove the one on show. */
  private followItem(): void {
    const name = nameOf(this.getActiveItem()!);
    if (this.seen && name !== this.seen) {
      // The second of two taps would answer, or pass over, a question that nobody has read.
      holdTaps(this.host);
      // The keyboard goes on from there, and screen readers read it.
      this.life.after(0, () => {
        const question = this.host.querySelector<HTMLElement>('.item :is(h2, .message)');
        if (question) focusOn(question);
      });
    }
    this.seen = name;
  }

  /** Runs what organisers have attached to the answer. */
  private raiseTriggers({ id, poll_type }: Poll, answer: Answer): void {
    try {
      this.triggers.handle('POLL_RESPONSE', id);
      if (poll_type !== 'choice') return;
      for (const { text } of this.Choice.query(answer as readonly number[])) {
        this.triggers.handle('CHOICE_POLL_RESPONSE', text);
      }
    } catch (error) {
      console.error(loggable(error));
    }
  }
}

/** Questions and pages have ids of their own. */
function nameOf(item: Poll | PollIntermission): string {
  return `${item.getAPIModelName()} ${item.id}`;
}

import { firstValueFrom } from 'rxjs';
import { records } from '@app/data/loading/records';
import { loggable } from '@app/data/requests/request-line';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { Component, derived, inject, lifetime } from '@app/kit';
import { holdTaps } from '@app/shared/navigation/hold-taps';
import '@app/shared/records/records-notice.component';
import { ActionsService } from '@app/shell/actions/actions.service';
import { ObserversService } from '@app/shell/actions/observers.service';
import { TriggerHandlerService } from '@app/shell/actions/trigger-handler.service';
import type { AppComponent } from '@app/shell/app/app.component';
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
  index: number;
  /** What is on show: organisers may add and remove something before it. */
  item?: string;
  /** By the polls' ids. */
  answers: Partial<Record<number, Answer>>;
}

const BEGINNING: Progress = { index: 0, item: undefined, answers: {} };

/** Leads through a survey, one question or page at a time. */
@Component({
  selector: 'txPollGroup',
  inputs: { pollGroupId: '<', objectId: '<?', contentType: '<?', onExit: '&?' },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class PollGroupComponent {
  pollGroupId!: number;
  /** What the answers are about: a session's id and "session". */
  objectId?: number;
  contentType?: string | null;
  onExit?: () => void;
  txApp!: Pick<AppComponent, 'getUrlName'>;
  submitting = false;

  private readonly $state = inject('$state');
  private readonly Choice = inject(PollChoice).cache;
  private readonly actions = inject(ActionsService);
  private readonly answers = inject(PollAnswersService);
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
  private readonly drafts = inject(DraftsService);
  private isDone = false;
  private isRead = false;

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

  constructor() {
    this.life.onEnd(() => {
      // The next visit begins anew.
      if (this.isDone) this.drafts.drop(this.txApp.getUrlName(), this.place);
    });
  }

  $onInit(): void {
    const { navigation } = this;
    navigation.stamp();
    // On a shared device the next visitor begins anew. "Back", a reload and the way through the login go on.
    const isNew = navigation.canGoBack() && !navigation.getData('survey');
    if (isNew && !this.token.isAuthenticated()) {
      this.drafts.drop(this.txApp.getUrlName(), this.place);
    }
    navigation.setData('survey', true);
  }

  $doCheck(): void {
    if (this.isComplete() && this.getItems().length > 0) this.stayAtItem();
  }

  get progress(): Progress {
    return this.drafts.draft(this.txApp.getUrlName(), this.place, BEGINNING);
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
    const message = this.getPollGroup()?.completion_message;
    // "Back" leads past the survey, which would begin anew.
    this.navigation.forget();
    const thanks = this.routes.SURVEY_MODULE_COMPLETE;
    this.isDone = true;
    void this.$state.go(thanks, { message, onContinue }, { location: 'replace' });
  }

  goExit(): void {
    this.onExit?.();
  }

  /** Sends the answer and goes on; what need not be answered may also be passed over. */
  async submitAnswer(): Promise<void> {
    const poll = this.getActivePoll();
    if (!poll || this.submitting) return;
    if (!this.isAnswerValid()) {
      if (!isMandatory(poll)) this.goNext();
      return;
    }
    const answer = this.progress.answers[poll.id]!;
    this.submitting = true;
    let stays: boolean;
    try {
      await this.answers.send(this.txApp.getUrlName(), {
        poll: poll.id,
        response: answer,
        object_id: this.objectId || null,
        content_type: this.contentType ?? null,
      });
      stays = await this.life.stays();
    } catch (failure) {
      this.failures.tell(failure);
      return;
    } finally {
      this.submitting = false;
    }
    // Nobody who has gone elsewhere is led away by an answer.
    if (!stays) return this.passOver(poll);
    const raise = () => this.raiseTriggers(poll, answer);
    const isAtPoll = this.getActivePoll()?.id === poll.id;
    // What may lead elsewhere waits until the thanks are read.
    if (isAtPoll && this.isLast()) return this.goNext(raise);
    if (isAtPoll) this.goNext();
    raise();
  }

  /** Whoever comes back later does not find it unsent: sent once more, it would count twice. */
  private passOver({ id }: Poll): void {
    const { progress } = this;
    if (this.getActivePoll()?.id !== id) return;
    if (this.isLast()) return this.drafts.drop(this.txApp.getUrlName(), this.place);
    progress.index++;
    progress.item = nameOf(this.getItems()[progress.index]!);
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
    // The second of two taps would answer, or pass over, a question that nobody has read.
    holdTaps(this.host);
    // The keyboard goes on from there, and screen readers read it.
    this.life.after(0, () => this.host.querySelector<HTMLElement>('.item')?.focus());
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

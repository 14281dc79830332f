import { isEqual } from 'es-toolkit';
import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import type { ModelClass } from '@app/data/models/model';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { isAnswered, PollAnswersService } from '@app/features/interaction/surveys';
import {
  ChoicePoll,
  Poll,
  PollIntermission,
  PollResponse,
  RatingPoll,
  TextPoll,
  type Answer,
  type PollDetail,
} from '@app/features/interaction/surveys/surveys.models';
import { Component, derived, inject, lifetime } from '@app/kit';
import type { TranslationKey } from '@app/shared/languages/languages';
import { holdTaps } from '@app/shared/navigation/hold-taps';
import '@app/shared/records/module-failed.component';
import type { AppComponent } from '@app/shell/app/app.component';
import type { LivePollComponent } from './live-poll.component';
import template from './live-poll-item.component.html';
import style from './live-poll-item.component.css';
import './live-poll-standby.component';

/** The presenter puts a question, until it is closed or another one comes. */
interface Round {
  poll?: number;
  isOpen?: boolean;
  /** The answer that has arrived, as it was sent. */
  sent?: Answer;
}

const LOGIN_FIRST = 'You need to be logged in to respond to this poll!';

/** What the presenter shows: a question, a page between two of them, or nothing yet. */
@Component({
  selector: 'txLivePollPoll',
  require: { txApp: '^^txApp', txLivePoll: '^^txLivePoll' },
  template,
  style,
})
export class LivePollItemComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  txLivePoll!: LivePollComponent;
  /** The current question did not come. */
  hasFailed = false;

  private readonly $translate = inject('$translate');
  private readonly Intermission = inject(PollIntermission);
  private readonly Poll = inject(Poll);
  private readonly answers = inject(PollAnswersService);
  private readonly details: Record<Poll['poll_type'], ModelClass<PollDetail>> = {
    choice: inject(ChoicePoll) as ModelClass<PollDetail>,
    rating: inject(RatingPoll) as ModelClass<PollDetail>,
    text: inject(TextPoll) as ModelClass<PollDetail>,
  };
  private readonly dialogs = inject('$txDialog');
  private readonly failures = inject('$txFailures');
  private readonly host = inject('$element')[0]!;
  private readonly navigation = inject('$txNavigation');
  private readonly participants = inject(ParticipantService);
  private readonly responses = inject(PollResponse).cache;
  /** The polls whose answer is on its way. The presenter may move on before it has arrived. */
  private readonly sending = new Set<number>();
  private readonly textOf = inject('unlessEnglishFilter');
  private readonly toasts = inject('$txToast');
  private readonly token = inject('$txAuthToken');
  private readonly drafts = inject(DraftsService);
  private asked?: number;
  private round: Round = {};
  private isLeft = false;

  /** The current question, in a list: each gets elements of its own. */
  readonly getShown = derived(
    () => [this.getPoll()],
    (poll) => (poll ? [poll] : []),
  );

  readonly getPages = derived(
    () => [this.txLivePoll.getIntermissions(), this.getIntermissionId()],
    (pages, current) => pages.filter(({ id }) => id === current),
  );

  private readonly hasResponse = derived(
    () => [this.responses.query({ poll: this.getPollId() }), this.participants.current()],
    (responses, me) =>
      responses.some(({ person, anonymous_id }) => isOwn(me, person, anonymous_id)),
  );

  constructor() {
    lifetime().onEnd(() => {
      this.isLeft = true;
      this.forgetSent();
    });
  }

  $onInit(): void {
    // Whoever comes back finds it.
    this.round = (this.navigation.getData('round') as Round | undefined) ?? {};
  }

  $doCheck(): void {
    const id = this.getPollId();
    this.followRound(id, this.canAnswer());
    if (id === this.asked) return;
    this.asked = id;
    // The presenter has gone on while a finger was on its way to an answer.
    holdTaps(this.host);
    void this.refresh();
  }

  /** What the attendee answers, whatever the presenter shows meanwhile. */
  getDraft({ id }: Poll): { answer?: Answer } {
    return this.drafts.draft(this.txApp.getUrlName(), `poll ${id}`, { answer: undefined });
  }

  hasAnswer(poll: Poll): boolean {
    return isAnswered(poll, this.getDraft(poll).answer);
  }

  getPollId(): number | undefined {
    return this.getCurrentId(this.Poll);
  }

  getIntermissionId(): number | undefined {
    return this.getCurrentId(this.Intermission);
  }

  getPoll(): Poll | undefined {
    return this.txLivePoll.getPolls().find(({ id }) => id === this.getPollId());
  }

  /** The presenter has not begun. */
  isWaiting(): boolean {
    return !this.getPollId() && this.getPages().length === 0;
  }

  canAnswer(): boolean {
    return this.txLivePoll.getLivePollGroup()!.can_answer;
  }

  isSending(): boolean {
    return this.sending.has(this.getPollId()!);
  }

  /** The current question takes no answer, or no other one. */
  isClosed(): boolean {
    return !this.canAnswer() || (this.isOnce() && this.hasResponse());
  }

  /** Why there is nothing to send. */
  getMessage(): TranslationKey | undefined {
    const poll = this.getPoll();
    if (!poll) return undefined;
    if (this.isSent(poll)) return 'SURVEY_ALREADY_ANSWERED';
    return this.canAnswer() ? undefined : 'LIVE_POLL_CLOSED';
  }

  async submitAnswer(): Promise<void> {
    if (this.txLivePoll.getPollGroup()!.login_required && !this.token.isAuthenticated()) {
      this.dialogs.$$show(this.textOf('POLL_MUST_LOGIN', LOGIN_FIRST)).catch(() => undefined);
      return;
    }
    const poll = this.getPoll();
    const response = poll && this.getDraft(poll).answer;
    if (!poll || !this.hasAnswer(poll) || this.isSending()) return;
    const { round } = this;
    this.sending.add(poll.id);
    try {
      const app = this.txApp.getUrlName();
      await this.answers.send(app, { poll: poll.id, response });
      round.sent = response;
      this.drafts.saved(app, `poll ${poll.id}`, { answer: response });
      if (this.isLeft) this.forgetSent();
      void this.toasts.success(this.$translate.instant('RESPONSE_SUBMITTED'));
    } catch (failure) {
      this.failures.tell(failure);
    } finally {
      this.sending.delete(poll.id);
    }
  }

  /** Presenters change questions until the last moment. */
  async refresh(): Promise<void> {
    const id = this.asked;
    const app = this.txApp.getUrlName();
    this.hasFailed = false;
    if (!id) return;
    try {
      const { cache, get } = this.Poll;
      const { poll_type } = await cache.fromPromise(get({ app, id }).$promise, false, app);
      const detail = this.details[poll_type];
      await detail.cache.fromPromise(detail.get({ app, poll: id }).$promise, false, app);
    } catch {
      this.hasFailed = id === this.asked;
    }
  }

  /** On a later visit nothing is chosen that was sent: it would look as if it were not, and count twice. */
  private forgetSent(): void {
    const { poll, sent } = this.round;
    const app = this.txApp.getUrlName();
    const place = `poll ${poll}`;
    const draft = this.drafts.draft<{ answer?: Answer }>(app, place, { answer: undefined });
    if (sent !== undefined && isEqual(draft.answer, sent)) this.drafts.drop(app, place);
  }

  private isOnce(): boolean {
    const { allow_resubmission } = this.txLivePoll.getPollGroup()!;
    return allow_resubmission === false || this.getPoll()?.single_response_only === true;
  }

  /**
   * Sent once more, the same answer would count twice. On a later visit there is none until another one is given. What
   * the organisers have taken back was never sent.
   */
  private isSent(poll: Poll): boolean {
    const { answer } = this.getDraft(poll);
    const isSame = answer === undefined || isEqual(answer, this.round.sent);
    return this.hasResponse() && (isSame || this.isOnce());
  }

  /** Put once more, a question takes the same answer again. */
  private followRound(poll: number | undefined, isOpen: boolean): void {
    const { round } = this;
    if (poll !== round.poll || (isOpen && !round.isOpen)) {
      if (round.poll) this.answers.forget(this.txApp.getUrlName(), round.poll);
      this.round = { poll };
      this.navigation.setData('round', this.round);
    }
    this.round.isOpen = isOpen;
  }

  private getCurrentId(kind: { getAPIModelName(): string }): number | undefined {
    const { content_type, object_id } = this.txLivePoll.getLivePollGroup()!;
    return content_type === kind.getAPIModelName() ? (object_id ?? undefined) : undefined;
  }
}

import { isEqual } from 'es-toolkit';
import { appOnShow } from '@app/data/app/app-on-show';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import type { ModelClass } from '@app/data/models/model';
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
import type { LivePollComponent } from './live-poll.component';
import template from './live-poll-item.component.html';
import style from './live-poll-item.component.css';
import './live-poll-standby.component';

/** The presenter puts a question, until it is closed or another one comes. */
interface Round {
  readonly poll?: number;
  /** The attendee's newest answer to it of that time. Who has just come does not know when it was put. */
  readonly after: number;
  isOpen?: boolean;
  /** The answer that has arrived, as it was sent. */
  sent?: Answer;
}

const LOGIN_FIRST = 'You need to be logged in to respond to this poll!';

/** What the presenter shows: a question, a page between two of them, or nothing yet. */
@Component({
  selector: 'txLivePollPoll',
  require: { txLivePoll: '^^txLivePoll' },
  template,
  style,
})
export class LivePollItemComponent {
  txLivePoll!: LivePollComponent;
  /** The current question did not come. */
  hasFailed = false;

  private readonly $translate = inject('$translate');
  private readonly Intermission = inject(PollIntermission);
  private readonly Poll = inject(Poll);
  private readonly answers = inject(PollAnswersService);
  private readonly app = appOnShow();
  private readonly details: Record<Poll['poll_type'], ModelClass<PollDetail>> = {
    choice: inject(ChoicePoll) as ModelClass<PollDetail>,
    rating: inject(RatingPoll) as ModelClass<PollDetail>,
    text: inject(TextPoll) as ModelClass<PollDetail>,
  };
  private readonly dialogs = inject('$txDialog');
  private readonly drafts = inject(DraftsService);
  private readonly failures = inject('$txFailures');
  private readonly host = inject('$element')[0]!;
  private readonly participants = inject(ParticipantService);
  private readonly responses = inject(PollResponse).cache;
  private readonly textOf = inject('unlessEnglishFilter');
  private readonly toasts = inject('$txToast');
  private readonly token = inject('$txAuthToken');
  private asked?: number;
  private round?: Round;

  /** The current question, in a list: each gets elements of its own. */
  readonly getShown = derived(
    () => [this.getPoll()],
    (poll) => (poll ? [poll] : []),
  );

  readonly getPages = derived(
    () => [this.txLivePoll.getIntermissions(), this.getIntermissionId()],
    (pages, current) => pages.filter(({ id }) => id === current),
  );

  /** The attendee's newest answer to the current question. */
  private readonly getNewest = derived(
    () => [this.responses.query({ poll: this.getPollId() }), this.participants.current()],
    (responses, me) => {
      const own = responses.filter(({ person, anonymous_id }) => isOwn(me, person, anonymous_id));
      return Math.max(0, ...own.map(({ id }) => id));
    },
  );

  constructor() {
    lifetime().onEnd(() => {
      const { round } = this;
      this.round = undefined;
      this.clearSent(round);
    });
  }

  $onInit(): void {
    if (!this.answers.isOpenedAnew() || this.token.isAuthenticated()) return;
    for (const { id } of this.txLivePoll.getPolls()) {
      this.drafts.drop(this.app, placeOf(id));
      this.answers.forget(this.app, id);
    }
  }

  $doCheck(): void {
    const id = this.getPollId();
    this.followRound(id, this.canAnswer());
    const poll = this.getPoll();
    if (poll && this.answers.hasArrived(this.app, this.getGiven(poll))) void this.submitAnswer();
    if (id === this.asked) return;
    this.asked = id;
    // The presenter has gone on while a finger was on its way to an answer.
    holdTaps(this.host);
    void this.refresh();
  }

  /** What the attendee answers, whatever the presenter shows meanwhile. */
  getDraft({ id }: Pick<Poll, 'id'>): { answer?: Answer } {
    return this.drafts.draft(this.app, placeOf(id), { answer: undefined });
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
    const id = this.getPollId();
    return !!id && this.answers.isSending(this.app, id);
  }

  /** The current question takes no answer, or no other one. */
  isClosed(): boolean {
    return !this.canAnswer() || (this.isOnce() && this.getNewest() > 0);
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
    if (!poll || !this.hasAnswer(poll) || this.isSending()) return;
    const { round } = this;
    const given = this.getGiven(poll);
    try {
      await this.answers.send(this.app, given);
      round!.sent = given.response;
      this.drafts.saved(this.app, placeOf(poll.id), { answer: given.response });
      // The presenter has gone on, or the attendee has left.
      if (round !== this.round) this.clearSent(round);
      void this.toasts.success(this.$translate.instant('RESPONSE_SUBMITTED'));
    } catch (failure) {
      this.failures.tell(failure);
    }
  }

  /** Presenters change questions until the last moment. */
  async refresh(): Promise<void> {
    const id = this.asked;
    const { app } = this;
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

  private getGiven(poll: Poll) {
    return { poll: poll.id, response: this.getDraft(poll).answer };
  }

  private isOnce(): boolean {
    const { allow_resubmission } = this.txLivePoll.getPollGroup()!;
    return allow_resubmission === false || this.getPoll()?.single_response_only === true;
  }

  /** Sent once more, the same answer would count twice. What the organisers have taken back was never sent. */
  private isSent(poll: Poll): boolean {
    if (this.isOnce()) return this.getNewest() > 0;
    const { after, sent } = this.round!;
    const { answer } = this.getDraft(poll);
    return this.getNewest() > after && (answer === undefined || isEqual(answer, sent));
  }

  /** Put once more, a question takes the same answer again. */
  private followRound(poll: number | undefined, isOpen: boolean): void {
    const { round } = this;
    if (!round || poll !== round.poll || (isOpen && !round.isOpen)) {
      this.clearSent(round);
      if (round?.poll) this.answers.forget(this.app, round.poll);
      this.round = { poll, after: round ? this.getNewest() : 0 };
    }
    this.round!.isOpen = isOpen;
  }

  /** What was sent has to be chosen anew: still there when its question comes back, it would look unsent. */
  private clearSent({ poll, sent }: Partial<Round> = {}): void {
    if (!poll || sent === undefined) return;
    const { answer } = this.getDraft({ id: poll });
    if (isEqual(answer, sent)) this.drafts.drop(this.app, placeOf(poll));
  }

  private getCurrentId(kind: { getAPIModelName(): string }): number | undefined {
    const { content_type, object_id } = this.txLivePoll.getLivePollGroup()!;
    return content_type === kind.getAPIModelName() ? (object_id ?? undefined) : undefined;
  }
}

const placeOf = (poll: number) => `poll ${poll}`;

import { thunk } from 'snabbdom';
import { $txCustomFieldValue } from '@app/data/custom-fields/custom-fields.models';
import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import { People, type Person } from '@app/data/people/people.models';
import { nextBurst } from '@app/data/realtime/bursts';
import { Component, derived, inject } from '@app/kit';
import { formatDate } from '@app/shared/dates/dates';
import '@app/shared/lists/long-list.component';
import type { AppComponent } from '@app/shell/app/app.component';
import { QandaVote, type Board, type QuestionRecord } from '../questions.models';
import style from './question-list.component.css';
import { questionRow, type RowSurroundings } from './question-row';

/** The event whose organisers want to read where an asker comes from. */
const WITH_COUNTRY = 'welbury';

/**
 * The questions of a board, with their votes. Hundreds change within seconds when a hall votes: light nodes cost the
 * page's digests nothing.
 */
@Component({
  selector: 'txQandaQuestionList',
  inputs: { board: '<', questions: '<' },
  require: { txApp: '^^txApp' },
  template: `
    <tx-long-list
      items="$ctrl.questions"
      row="$ctrl.getRow()"
      on-tap="$ctrl.onTap(item, event)"
      look="tx-list"
      row-height="96"
    ></tx-long-list>
  `,
  style,
})
export class QuestionListComponent {
  board!: Board;
  questions!: readonly QuestionRecord[];
  txApp!: Pick<AppComponent, 'getApp' | 'getUrlName'>;

  private readonly $translate = inject('$translate');
  private readonly Vote = inject(QandaVote);
  private readonly failures = inject('$txFailures');
  private readonly participants = inject(ParticipantService);
  private readonly people = inject(People).cache;
  private readonly service = inject('qandaService');
  private readonly values = inject($txCustomFieldValue).cache;
  /** The questions whose vote is on its way, with the votes that they have by it. */
  private sending: ReadonlyMap<number, number> = new Map();

  private readonly getSurroundings = derived(
    () => [
      this.board,
      this.txApp.getApp()?.timezone,
      document.documentElement.lang,
      this.values.query(),
      this.txApp.getApp()?.twenty_four_hour_time,
    ],
    (board, timezone): RowSurroundings => ({
      details: ({ asked_by, created }, asker) => [
        board.display_names ? (asked_by ? asker?.getFullName() : 'Anonymous') : undefined,
        board.display_company_name ? asker?.company : undefined,
        this.txApp.getUrlName() === WITH_COUNTRY ? this.getOrigin(asker) : undefined,
        board.display_date ? formatDate(created, 'DD/MM/YY - hh:mm A', timezone) : undefined,
      ],
      votes: board.display_vote_count
        ? (count) =>
            this.$translate.instant(count === 1 ? 'FEED_POST_LIKE' : 'FEED_POST_LIKE_PLURAL')
        : undefined,
      voteLabel: board.voting_enabled ? this.$translate.instant('FEED_POST_LIKE') : undefined,
      pending: this.$translate.instant('QANDA_QUESTION_PENDING_MODERATION'),
    }),
  );

  /** Another one as soon as a row may look otherwise. */
  readonly getRow = derived(
    () => [
      this.getSurroundings(),
      this.participants.current(),
      this.service.votes$.value,
      this.people.query(),
      this.sending,
    ],
    (around, me) => (question: QuestionRecord) =>
      thunk('li', question.id, questionRow, [
        question,
        around,
        this.people.single(question.asked_by),
        isOwn(me, question.asked_by, question.anonymous_id),
        this.sending.has(question.id) || this.service.hasVoted(question.id, me),
        Math.max(question.num_votes, this.sending.get(question.id) ?? 0),
      ]),
  );

  onTap(question: QuestionRecord, { target }: MouseEvent): void {
    if ((target as Element).closest('.vote')) void this.vote(question);
  }

  /** Once: neither for the own question nor a second time. */
  async vote(question: QuestionRecord): Promise<void> {
    const { id, asked_by, anonymous_id } = question;
    const me = this.participants.current();
    const isDone = isOwn(me, asked_by, anonymous_id) || this.service.hasVoted(id, me);
    if (isDone || this.sending.has(id)) return;
    this.sending = new Map([...this.sending, [id, question.num_votes + 1]]);
    const vote = { app: this.txApp.getUrlName(), question: id };
    const visitor = me.anonymousId && { anonymous_id: me.anonymousId };
    try {
      const saved = await this.Vote.voteOnQuestion({}, { ...vote, ...visitor }).$promise;
      this.service.onQuestionVote(question, saved);
    } catch (failure) {
      // The event's channel may have brought it all the same, to be handed on in a moment.
      await nextBurst();
      if (!this.service.hasVoted(id, me)) this.failures.tell(failure);
    } finally {
      this.sending = new Map([...this.sending].filter(([other]) => other !== id));
    }
  }

  /** Company and country, which is the asker's first custom field. */
  private getOrigin(asker?: Person): string | undefined {
    if (!asker) return undefined;
    const country = this.values.query({ object_id: String(asker.id) })[0]?.value;
    const parts = [asker.company, country].filter(Boolean);
    return parts.length > 0 ? `- ${parts.join(', ')}` : undefined;
  }
}

import { inject, Injectable } from '@angular/core';
import { once } from 'es-toolkit';
import {
  concat,
  defer,
  firstValueFrom,
  forkJoin,
  from,
  ignoreElements,
  map,
  merge,
  of,
  Subject,
  switchMap,
  take,
  takeUntil,
  type Observable,
} from 'rxjs';
import { QandASession } from '@app/api/models';
import { isOwn, type Participant } from '@app/data/identity/participant.service';
import { Pages } from '@app/data/loading/pages';
import { throttleRequest } from '@app/data/loading/throttle';
import { listOf } from '@app/data/requests/list-of';
import {
  AblyMessagingService,
  type RecordMessage,
} from '@app/data/realtime/ably-messaging.service';
import type { EventRecord } from '@app/data/record';
import { publish } from '@app/kit';
import { QandaApiService } from './questions-api.service';
import type { BoardRecord, QuestionRecord, VoteRecord } from './questions.models';

declare module '@app/kit' {
  interface Services {
    qandaService: QandaService;
  }
}

/** Holds the questions of the board that is open, and follows them and the votes as they come in. */
@Injectable({ providedIn: 'root' })
export class QandaService {
  readonly questions = new Pages<QuestionRecord>(({ id }) => id);
  readonly questions$ = this.questions.rows$;
  readonly loading$ = this.questions.loading$;
  readonly moreQuestions$ = this.questions.more$;

  private readonly api = inject(QandaApiService);
  private readonly messages = inject(AblyMessagingService);
  /** The votes of the whole event, in a single page. */
  private readonly votes = new Pages<VoteRecord>(({ id }) => id);
  readonly votes$ = this.votes.rows$;
  /** The questions that somebody has voted for, as it was last asked. */
  private voted?: {
    by: Participant;
    votes?: readonly VoteRecord[];
    questions: ReadonlySet<number>;
  };

  private appUrl?: string;
  private qandaId?: number;
  private readonly left$ = new Subject<void>();
  private isOpen = false;

  /**
   * Opens a board until `end$` tells, or until the next one is opened. The stream asks for what is not here yet, each
   * time anew: it gives the board, ends with the first page of questions, and fails when one of them did not come.
   */
  initialiseQAndA(app: string, board: number, end$: Observable<unknown>): Observable<BoardRecord> {
    this.left$.next();
    const over$ = merge(this.left$, end$).pipe(take(1));
    this.appUrl = app;
    this.qandaId = board;
    this.isOpen = true;
    this.questions.clear();
    over$.subscribe(() => {
      this.isOpen = false;
      this.questions.end();
      this.votes.end();
    });
    this.messages
      .getRecordStream<QuestionRecord | VoteRecord>(app, ['qandaquestion', 'qandaquestionvote'])
      .pipe(takeUntil(over$))
      .subscribe((message) => this.take(message));

    this.votes.open(() => this.api.getVotes(app).pipe(map((results) => ({ next: null, results }))));
    const openQuestions = once(({ display_order }: BoardRecord) => {
      const isByVotes = display_order === QandASession.DisplayOrderEnum.Votes;
      const ordering = `${isByVotes ? '-num_votes,' : ''}-created`;
      this.questions.open((page, limit) =>
        this.api.getQuestions(app, board, ordering, page, limit),
      );
    });
    return defer(() => forkJoin([this.api.getQAndA(app, board), this.votes.first()])).pipe(
      switchMap(([record]) => {
        openQuestions(record);
        return concat(of(record), from(this.questions.first()).pipe(ignoreElements()));
      }),
      takeUntil(over$),
    );
  }

  /** Reads the open board again behind what shows, where its last answer is old. */
  readonly refresh = throttleRequest(async () => {
    if (this.isOpen) await Promise.all([this.questions.again(true), this.votes.again()]);
  });

  /** Those asked last: by votes, a new one would stand on a page that nobody has asked for. */
  async readNewest(): Promise<void> {
    const { appUrl, qandaId } = this;
    const newest$ = this.api.getQuestions(appUrl!, qandaId!, '-created', 0, 50);
    const { results } = await firstValueFrom(newest$);
    for (const question of listOf<QuestionRecord>(results)) this.onSubmitQuestion(question);
  }

  loadMoreQuestions(): void {
    this.questions.next();
  }

  updateQuestion(question: QuestionRecord): void {
    if (this.isOfBoard(question)) this.questions.put(question);
  }

  onSubmitQuestion(question: QuestionRecord): void {
    if (!this.find(question)) this.updateQuestion(question);
  }

  /** Counts the attendee's own vote, unless the event's messages have done so before the answer came. */
  onQuestionVote(question: QuestionRecord, vote: VoteRecord & EventRecord): void {
    const isCounted = this.votes$.value?.some(({ id }) => id === vote.id);
    if (isCounted || vote.app !== this.appUrl) return;
    const listed = this.isOfBoard(question) && this.find(question);
    if (listed) this.questions.put({ ...listed, num_votes: listed.num_votes + 1 });
    this.votes.put(vote);
  }

  /** Whether somebody has voted for a question. Rows ask on each digest. */
  hasVoted(question: number, by: Participant): boolean {
    const votes = this.votes$.value;
    if (this.voted?.by !== by || this.voted.votes !== votes) {
      const own = votes?.filter(({ person, anonymous_id }) => isOwn(by, person, anonymous_id));
      this.voted = { by, votes, questions: new Set(own?.map((vote) => vote.question)) };
    }
    return this.voted.questions.has(question);
  }

  private find({ id }: QuestionRecord): QuestionRecord | undefined {
    return this.questions$.value?.find((question) => question.id === id);
  }

  /** Answers may come late, and ids repeat between events. */
  private isOfBoard({ app, qanda }: QuestionRecord): boolean {
    return app === this.appUrl && qanda === this.qandaId;
  }

  private take({ name, record }: RecordMessage<QuestionRecord | VoteRecord>): void {
    const isNew = name.endsWith('.create');
    if ('question' in record) {
      if (isNew) this.votes.put(record);
    } else if (isNew) this.onSubmitQuestion(record);
    // A question that is deleted stays until the board is opened again.
    else if (name.endsWith('.update')) this.updateQuestion(record);
  }
}

publish('qandaService', QandaService);

import { sortBy } from 'es-toolkit';
import { lastValueFrom, Subject, tap, type Observable } from 'rxjs';
import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import { records } from '@app/data/loading/records';
import { throttle } from '@app/data/loading/throttle';
import { OwnPersonService } from '@app/features/account/profile';
import { Component, derived, inject, lifetime } from '@app/kit';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import '@app/shared/ordering/list-order-filter.service';
import '@app/shared/records/next-page.component';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import {
  Qanda,
  QandaQuestion,
  type Board,
  type BoardRecord,
  type QuestionRecord,
} from '../questions.models';
import '../questions.service';
import './ask-question.component';
import template from './board.component.html';
import style from './board.component.css';
import './question-list.component';

/** For how long all questions keep their places: where a hall votes, nobody could hit one that moves with each vote. */
const CALM = 3000;

/** The event whose organisers order the questions by hand, or by any field. */
const ORDERED_BY_ORGANISERS = 'lanternfallgatheringq862';

/** The questions to one talk or topic: attendees ask, and vote for what others have asked. */
@Component({
  selector: 'txQanda',
  inputs: { qandaId: '<' },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class BoardComponent {
  qandaId!: number;
  txApp!: Pick<AppComponent, 'getApp' | 'getUrlName'>;

  readonly service = inject('qandaService');
  private readonly $filter = inject('$filter');
  private readonly $translate = inject('$translate');
  private readonly Question = inject(QandaQuestion);
  private readonly boards = inject(Qanda).cache;
  private readonly fetcher = inject('$txQandaService');
  private readonly menu = inject(SidebarRightService);
  private readonly navigation = inject('$txNavigation');
  private readonly order = inject('$txListOrderFilter');
  private readonly participants = inject(ParticipantService);
  private readonly person = inject(OwnPersonService);
  private readonly toasts = inject('$txToast');
  private readonly token = inject('$txAuthToken');

  private readonly unsubscribe$ = new Subject<void>();
  private opened$?: Observable<BoardRecord>;
  private initialised = false;

  readonly records = records({
    record: {
      cached: () => (this.initialised ? this.getQanda() : undefined),
      ask: (app) => (this.initialised ? this.refresh(app) : this.open(app)),
    },
  });

  /** The questions that the attendee may see and that still wait for an answer. */
  private readonly questions = derived(
    () => [this.service.questions$.value, this.getQanda(), this.participants.current()],
    (all = [], board, me) =>
      all.filter(({ archived, answered, is_visible, asked_by, anonymous_id }) => {
        const own = isOwn(me, asked_by, anonymous_id);
        const isShown = is_visible || (!!board?.is_moderated && own);
        return !archived && !answered && isShown && (!!board?.display_on_mobile || own);
      }),
  );

  private readonly own = derived(
    () => [this.questions(), this.participants.current()],
    (questions, me) => questions.filter((each) => isOwn(me, each.asked_by, each.anonymous_id)),
  );

  /** By the questions' ids. */
  private places: ReadonlyMap<number, number> = new Map();
  private readonly sort = throttle((questions: QuestionRecord[], order: string) => {
    const sorted = order ? this.$filter('orderBy')(questions, order.split(',')) : questions;
    this.places = new Map(sorted.map(({ id }, place) => [id, place]));
  }, CALM);
  private readonly follow = derived(() => [this.questions(), this.getOrder().join()], this.sort);

  /** In the order in which they show. What is new comes last until all are sorted again. */
  readonly listed = derived(
    () => {
      this.follow();
      return [this.questions(), this.places];
    },
    (questions, places) => sortBy(questions, [({ id }) => places.get(id) ?? Infinity]),
  );

  constructor() {
    lifetime().onEnd(() => {
      this.unsubscribe$.next();
      this.unsubscribe$.complete();
    });
  }

  $onInit(): void {
    this.navigation.stamp();
  }

  getQanda(): Board | undefined {
    return this.boards.single(this.qandaId);
  }

  isAllowed(): boolean {
    return this.token.isAuthenticated() || !this.getQanda()!.login_required;
  }

  /** Whether the attendee's name will stand beside what they ask: a visitor's does nowhere. */
  isQandaWithNames(): boolean {
    return this.getQanda()!.display_names && this.token.isAuthenticated();
  }

  isQandaLimited(): boolean {
    return (this.getQanda()!.questions_limit ?? 0) > 0;
  }

  isQuestionLimitReached(): boolean {
    const limit = this.getQanda()!.questions_limit;
    return limit !== null && this.own().length >= limit;
  }

  hasQuestions(): boolean {
    return this.questions().length > 0;
  }

  /** Whether there is nothing yet, on later pages either. */
  isEmpty(): boolean {
    return !this.hasQuestions() && !this.service.moreQuestions$.value;
  }

  /** Fields for the framework's `orderBy` filter; none keeps the server's order. */
  getOrder(): string[] {
    const { display_order, is_moderated, question_ordering_settings: settings } = this.getQanda()!;
    const first = is_moderated ? ['-is_visible', '-pinned'] : [];
    if (settings && this.txApp.getUrlName() === ORDERED_BY_ORGANISERS) {
      const isByField = settings.order_by === 'field';
      return [...first, ...(isByField ? this.order.orderBy(settings.fields) : ['order'])];
    }
    if (display_order === 'date') return [...first, '-created'];
    return display_order === 'votes' ? [...first, '-num_votes'] : [];
  }

  loadMoreQuestions(): void {
    this.service.loadMoreQuestions();
  }

  onClickLogin(): void {
    void this.menu.open();
  }

  /** Gives the saved question, or nothing when nobody is there any more to ask it. */
  async submitQuestion(text: string): Promise<QuestionRecord | undefined> {
    const question = new this.Question({
      app: this.txApp.getUrlName(),
      qanda: this.qandaId,
      text,
      // On a moderated board the server decides.
      ...(!this.getQanda()!.is_moderated && { is_visible: true }),
    });
    void this.toasts.notify(this.$translate.instant('QANDA_SUBMITTING_QUESTION_STATUS'));
    // Asked by nobody, it would not count as the attendee's own.
    if (this.token.isAuthenticated() && !(await this.person.ready())) return undefined;
    const { person, anonymousId } = this.participants.current();
    Object.assign(question, {
      asked_by: person,
      anonymous_id: anonymousId,
      ...(anonymousId && { display_name: 'Anonymous' }),
    });
    const saved = await question.$save();
    this.service.onSubmitQuestion(saved);
    return saved;
  }

  private async open(app: string): Promise<void> {
    this.opened$ ??= this.service
      .initialiseQAndA(app, this.qandaId, this.unsubscribe$)
      .pipe(tap((board) => this.boards.push(board, app)));
    await lastValueFrom(this.opened$, { defaultValue: undefined });
    this.initialised = true;
  }

  private refresh(app: string): Promise<unknown> {
    return Promise.all([this.fetcher.fetchQanda(app, this.qandaId), this.service.refresh()]);
  }
}

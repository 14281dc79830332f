import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { Component, inject, lifetime } from '@app/kit';
import { Outbox } from '@app/shared/forms/outbox';
import '@app/shared/forms/limit.directive';
import { Drawer } from '@app/shared/frame/drawers/drawer';
import '@app/shared/frame/drawers/drawer.directive';
import { holdOpened } from '@app/shared/navigation/hold-taps';
import type { QuestionRecord } from '../questions.models';
import type { BoardComponent } from './board.component';
import template from './ask-question.component.html';
import style from './ask-question.component.css';

/** From here on the form opens in its place. Below, it fills the page: both what is typed and the keyboard need room. */
const WIDE = '(min-width: 900px)';

/** The button that opens a form for a question, and the form. */
@Component({
  selector: 'txQandaAskQuestion',
  require: { board: '^^txQanda' },
  template,
  style,
})
export class AskQuestionComponent {
  board!: BoardComponent;
  isInPlace = false;
  readonly drawer = new Drawer();

  private readonly $translate = inject('$translate');
  private readonly host = inject('$element')[0]!;
  private readonly life = lifetime();
  private readonly participants = inject(ParticipantService);
  private readonly drafts = inject(DraftsService);
  private readonly toasts = inject('$txToast');
  /** Phones load a page anew that was out of sight. Whoever leaves the board has closed it. */
  private form = { isOpen: false };

  readonly outbox = new Outbox<QuestionRecord>({
    place: () => `question ${this.board.qandaId}`,
    getListed: () => this.board.service.questions$.value,
    isOwn: ({ asked_by, anonymous_id }) =>
      isOwn(this.participants.current(), asked_by, anonymous_id),
    ask: () => this.board.service.readNewest(),
    onSent: () => {
      this.close();
      void this.toasts.success(this.$translate.instant('QANDA_SUBMITTING_QUESTION_SUCCESS'));
    },
  });

  constructor() {
    this.life.onEnd(() => (this.form.isOpen = false));
  }

  $onInit(): void {
    const place = `question ${this.board.qandaId} form`;
    this.form = this.drafts.draft(this.board.txApp.getUrlName(), place, this.form);
    if (this.isOpen) this.open();
    // What went out last may stand on a page of the list that nobody has asked for.
    if (this.outbox.draft.sent) this.board.service.readNewest().catch(() => undefined);
  }

  /** A question that went out from an earlier visit to the board closes the form, too. */
  $doCheck(): void {
    if (!this.isOpen) void this.drawer.close();
  }

  get isOpen(): boolean {
    return this.form.isOpen;
  }

  toggle(): void {
    if (this.isOpen) this.close();
    else this.open();
    holdOpened(this.host);
  }

  open(): void {
    this.form.isOpen = true;
    this.isInPlace = matchMedia(WIDE).matches;
    // Phones open their keyboard within the tap only.
    queueMicrotask(() => {
      // What went out before the page was loaded anew may just have been found.
      if (!this.isOpen) return;
      if (!this.isInPlace) void this.drawer.open();
      this.focus('textarea');
    });
  }

  close(): void {
    if (!this.isOpen) return;
    this.form.isOpen = false;
    void this.drawer.close();
    this.focus('button');
  }

  submit(): void {
    void this.outbox.send((text) => this.board.submitQuestion(text));
  }

  private focus(name: string): void {
    this.host.querySelector<HTMLElement>(name)?.focus();
  }
}

import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import { Outbox } from '@app/shared/forms/outbox';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { Component, inject } from '@app/kit';
import '@app/shared/forms/limit.directive';
import { holdTaps } from '@app/shared/navigation/hold-taps';
import type { QuestionRecord } from '../questions.models';
import type { BoardComponent } from './board.component';
import template from './ask-question.component.html';
import style from './ask-question.component.css';

/** The button that opens a form for a question, and the form. */
@Component({
  selector: 'txQandaAskQuestion',
  require: { board: '^^txQanda' },
  template,
  style,
})
export class AskQuestionComponent {
  board!: BoardComponent;

  private readonly host = inject('$element')[0]!;
  private readonly participants = inject(ParticipantService);
  private readonly drafts = inject(DraftsService);

  readonly outbox = new Outbox<QuestionRecord>({
    place: () => `question ${this.board.qandaId}`,
    getListed: () => this.board.service.questions$.value,
    isOwn: ({ asked_by, anonymous_id }) =>
      isOwn(this.participants.current(), asked_by, anonymous_id),
    ask: () => this.board.service.readNewest(),
  });

  $onInit(): void {
    // An empty form would only cover the board.
    this.open(this.isOpen && !!this.outbox.draft.text);
  }

  /** Whoever comes back finds it as they left it. */
  get isOpen(): boolean {
    return this.form.isOpen;
  }

  toggle(): void {
    this.open(!this.isOpen);
    holdTaps(this.host);
    // Phones open their keyboard within the tap only.
    queueMicrotask(() => this.focus('textarea') || this.focus('button'));
  }

  async submit(): Promise<void> {
    if (!(await this.outbox.send((text) => this.board.submitQuestion(text)))) return;
    this.open(false);
    this.focus('button');
  }

  private open(isOpen: boolean): void {
    this.form.isOpen = isOpen;
    this.host.classList.toggle('is-open', isOpen);
  }

  private get form(): { isOpen: boolean } {
    const place = `question ${this.board.qandaId} form`;
    return this.drafts.draft(this.board.txApp.getUrlName(), place, { isOpen: false });
  }

  private focus(name: string): boolean {
    const element = this.host.querySelector<HTMLElement>(name);
    element?.focus();
    return !!element;
  }
}

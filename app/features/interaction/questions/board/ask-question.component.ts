import { isOwn, ParticipantService } from '@app/data/identity/participant.service';
import { Outbox } from '@app/data/requests/outbox';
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
  isOpen = false;

  private readonly host = inject('$element')[0]!;
  private readonly participants = inject(ParticipantService);

  readonly outbox = new Outbox<QuestionRecord>({
    place: () => `question ${this.board.qandaId}`,
    getListed: () => this.board.service.questions$.value,
    isOwn: ({ asked_by, anonymous_id }) =>
      isOwn(this.participants.current(), asked_by, anonymous_id),
    ask: () => this.board.service.questions.again(true),
  });

  $onInit(): void {
    this.open(!!this.outbox.draft.text);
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
    this.isOpen = isOpen;
    this.host.classList.toggle('is-open', isOpen);
  }

  private focus(name: string): boolean {
    const element = this.host.querySelector<HTMLElement>(name);
    element?.focus();
    return !!element;
  }
}

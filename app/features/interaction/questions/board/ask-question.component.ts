import { Component, inject } from '@app/kit';
import '@app/shared/forms/limit.directive';
import type { BoardComponent } from './board.component';
import template from './ask-question.component.html';
import style from './ask-question.component.css';

interface Draft {
  text: string;
  isOpen: boolean;
}

/** The button that opens a form for a question, and the form. */
@Component({
  selector: 'txQandaAskQuestion',
  require: { board: '^^txQanda' },
  template,
  style,
})
export class AskQuestionComponent {
  board!: BoardComponent;
  submitting = false;
  /** Lies beside the screen's place in the history: whoever comes back finds what they had typed. */
  draft!: Draft;

  private readonly host = inject('$element')[0]!;
  private readonly navigation = inject('$txNavigation');

  $onInit(): void {
    const kept = this.navigation.getData('question') as Draft | undefined;
    this.draft = kept ?? { text: '', isOpen: false };
    this.navigation.setData('question', this.draft);
    this.open(this.draft.isOpen);
  }

  toggle(): void {
    this.open(!this.draft.isOpen);
    // Phones open their keyboard within the tap only.
    queueMicrotask(() => this.focus('textarea') || this.focus('button'));
  }

  async submit(): Promise<void> {
    if (this.submitting) return;
    this.submitting = true;
    const saved = await this.board.submitQuestion(this.draft.text);
    this.submitting = false;
    if (!saved) return;
    this.draft.text = '';
    this.open(false);
    this.focus('button');
  }

  private open(isOpen: boolean): void {
    this.draft.isOpen = isOpen;
    this.host.classList.toggle('is-open', isOpen);
  }

  private focus(name: string): boolean {
    const element = this.host.querySelector<HTMLElement>(name);
    element?.focus();
    return !!element;
  }
}

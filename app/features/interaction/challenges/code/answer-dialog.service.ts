import { inject, Injectable } from '@app/kit';
import type { Dialog } from '@app/shared/dialogs/dialog';
import { AnswerDialogComponent, type TypedCode } from './answer-dialog.component';

/** Asks for a code that somebody has found. */
@Injectable()
export class ChallengeAnswerDialog {
  private readonly dialogs = inject('$txDialog');
  private dialog?: Dialog<TypedCode>;

  /** Begins with the given code. Gives nothing when the dialog was closed without an answer. */
  show(code?: string): Promise<TypedCode | undefined> {
    this.dialog = this.dialogs.open(AnswerDialogComponent, {
      label: 'Challenge Answer Dialog',
      inputs: { code },
    });
    return this.dialog.result;
  }

  close(): void {
    this.dialog?.close();
  }
}

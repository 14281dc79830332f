import { Component, inject } from '@app/kit';
import type { Dialog } from '@app/shared/dialogs/dialog';
import template from './answer-dialog.component.html';

/** A code, as it was typed: nothing when the field was left empty. */
export interface TypedCode {
  code?: string;
}

@Component({ selector: 'txChallengeAnswerDialog', inputs: { dialog: '<', code: '<?' }, template })
export class AnswerDialogComponent {
  dialog!: Dialog<TypedCode>;
  code?: string;

  private readonly $state = inject('$state');
  private readonly routes = inject('LoginRoutes');
  private readonly token = inject('$txAuthToken');

  isUserAuthenticated(): boolean {
    return this.token.isAuthenticated();
  }

  onSubmit(): void {
    this.dialog.close({ code: this.code });
  }

  login(): void {
    this.dialog.close();
    void this.$state.go(this.routes.LOGIN);
  }
}

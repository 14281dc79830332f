import { Component } from '@app/kit';
import type { Dialog } from '@app/shared/dialogs/dialog';
import '@app/shared/forms/field-messages.directive';
import template from './password-prompt.component.html';

@Component({ selector: 'txPasswordPrompt', inputs: { dialog: '<' }, template })
export class PasswordPromptComponent {
  dialog!: Dialog<string>;
  password?: string;

  confirm(): void {
    if (this.password) this.dialog.close(this.password);
  }

  cancel(): void {
    this.dialog.close();
  }
}

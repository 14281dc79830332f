import { inject, Injectable } from '@app/kit';
import { PasswordPromptComponent } from './password-prompt.component';

declare module '@app/kit' {
  interface Services {
    $txPasswordPromptDialog: PasswordPromptDialogService;
  }
}

/** Asks for the password again before something that cannot be undone. */
@Injectable('$txPasswordPromptDialog')
export class PasswordPromptDialogService {
  private readonly $translate = inject('$translate');
  private readonly dialogs = inject('$txDialog');
  private open?: Promise<string>;

  /** Gives the typed password, and fails when the prompt is cancelled. Two callers share one prompt. */
  show(): Promise<string> {
    this.open ??= this.ask().finally(() => (this.open = undefined));
    return this.open;
  }

  private async ask(): Promise<string> {
    const { result } = this.dialogs.open(PasswordPromptComponent, {
      label: this.$translate.instant('CONFIRM_PASSWORD_TITLE'),
      keepsOpen: true,
    });
    const password = await result;
    if (password === undefined) throw new Error('The password prompt was cancelled.');
    return password;
  }
}

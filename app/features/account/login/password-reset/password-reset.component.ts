import type { IFormController } from 'angular';
import { Component, inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { failureLine } from '@app/data/requests/request-line';
import '@app/shared/forms/field.directive';
import '@app/shell/errors/failures.service';
import '../match-password.directive';
import template from './password-reset.component.html';
import style from './password-reset.component.css';

/** Where the e-mailed link leads that lets somebody choose a new password. */
@Component({
  selector: 'txPasswordReset',
  inputs: { token: '<', uid: '<' },
  template,
  style,
})
export class PasswordResetComponent {
  token!: string;
  uid!: string;
  password?: string;
  confirm_password?: string;
  submitting = false;
  resetPasswordForm?: IFormController;
  private readonly $log = inject('$log');
  private readonly $state = inject('$state');
  private readonly App = inject(App);
  private readonly dialogs = inject('$txDialog');
  private readonly failures = inject('$txFailures');
  private readonly routes = inject('LoginRoutes');
  private readonly textOf = inject('unlessEnglishFilter');

  isPasswordsMatching(): boolean {
    return !!this.password && this.password === this.confirm_password;
  }

  async onSubmit(): Promise<void> {
    if (this.submitting || this.resetPasswordForm?.$invalid || !this.isPasswordsMatching()) return;
    this.submitting = true;
    try {
      await this.App.updatePassword(this.uid, this.password!, this.token);
      void this.dialogs.ok({
        title: this.textOf(undefined, 'Password has been reset!'),
        content: this.textOf(
          'AUTHENTICATION_RESET_PASSWORD_SUCCESS',
          'You can now log in with your new password.',
        ),
      });
      this.return();
    } catch (failure) {
      this.$log.error('The password was not changed', failureLine(failure));
      this.failures.tell(failure);
    }
    this.submitting = false;
  }

  return(): void {
    // The link's token must not stay behind in the page's history.
    void this.$state.go(this.routes.LOGIN, {}, { location: 'replace' });
  }
}

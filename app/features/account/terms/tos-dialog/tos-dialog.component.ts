import { Component, inject } from '@app/kit';
import { TosService, type Terms } from '@app/data/identity/tos.service';
import { failureLine } from '@app/data/requests/request-line';
import type { Dialog } from '@app/shared/dialogs/dialog';
import template from './tos-dialog.component.html';
import style from './tos-dialog.component.css';
import '@app/shared/content/compile-html.directive';
import '@app/shell/errors/failures.service';

/** The event's terms: a short summary first, the whole text on demand. */
@Component({ selector: 'txTosDialog', inputs: { dialog: '<' }, template, style })
export class TosDialogComponent {
  dialog!: Dialog<boolean>;
  terms?: Terms;
  accepted = false;
  loading = true;
  error = false;
  privacy_policy_visible = false;
  submitting = false;
  private readonly $log = inject('$log');
  private readonly failures = inject('$txFailures');
  private readonly service = inject(TosService);
  private readonly token = inject('$txAuthToken');

  async $onInit(): Promise<void> {
    try {
      this.terms = await this.service.get();
      // A visitor only reads them.
      this.accepted =
        !this.token.isAuthenticated() || (await this.service.hasAccepted()).has_agreed;
    } catch (failure) {
      this.$log.error('The terms did not load', failureLine(failure));
      this.accepted = true;
      this.error = true;
    }
    this.loading = false;
  }

  getText(): string | undefined {
    return this.privacy_policy_visible ? this.terms?.terms : this.terms?.synopsis;
  }

  onClickPrivacyPolicy(): void {
    this.privacy_policy_visible = true;
  }

  onHidePrivacyPolicy(): void {
    this.privacy_policy_visible = false;
  }

  async onClickAccept(): Promise<void> {
    this.submitting = true;
    try {
      await this.service.agree();
      this.dialog.close(true);
    } catch (failure) {
      this.$log.error('The terms were not accepted', failureLine(failure));
      this.failures.tell(failure);
    } finally {
      this.submitting = false;
    }
  }

  onClickDecline(): void {
    this.dialog.close(false);
  }

  onClose(): void {
    this.dialog.close();
  }
}

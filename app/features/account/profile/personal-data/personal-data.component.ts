import type { IRequestShortcutConfig } from 'angular';
import { Component, inject } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import { PasswordPromptDialogService } from '@app/features/account/login';
import '@app/shell/errors/failures.service';
import template from './personal-data.component.html';
import style from './personal-data.component.css';

const TITLE = 'My Data';
const WRONG_PASSWORD = 422;

/** Lets the attendee have a copy of all data that is kept about them, or have it deleted. */
@Component({ selector: 'txProfileEditGdpr', require: { txApp: '^txApp' }, template, style })
export class ProfileEditGdprComponent {
  private readonly txApp!: { getApp(): AppRecord | undefined; logout(): void };
  private readonly $http = inject('$http');
  private readonly $translate = inject('$translate');
  private readonly api = inject('TarvixApi');
  private readonly dialogs = inject('$txDialog');
  private readonly failures = inject('$txFailures');
  private readonly passwords = inject(PasswordPromptDialogService);

  async onClickPersonalData(): Promise<void> {
    const password = await this.passwords.show().catch(() => undefined);
    if (password) await this.submitPersonalData(password);
  }

  async submitPersonalData(password: string): Promise<void> {
    const outcome = await this.post('download-personal-data', { password }, { noToast: true }).then(
      () => 'USER_PROFILE_REQUEST_DATA_SUCCESS' as const,
      ({ status }: { status?: number }) =>
        status === WRONG_PASSWORD
          ? 'USER_PROFILE_REQUEST_DATA_INCORRECT_PASSWORD'
          : 'USER_PROFILE_REQUEST_DATA_FAILURE',
    );
    void this.dialogs.ok({ title: TITLE, content: this.$translate.instant(outcome) });
  }

  async onClickDeletePersonalData(): Promise<void> {
    const isSure = await this.dialogs
      .confirm({
        title: this.$translate.instant('USER_PROFILE_GDPR_DELETE_TITLE'),
        content: this.$translate.instant('USER_PROFILE_GDPR_DELETE_MESSAGE'),
      })
      .then(
        () => true,
        () => false,
      );
    if (isSure) await this.submitPersonalDataDeletion();
  }

  async submitPersonalDataDeletion(): Promise<void> {
    try {
      await this.post('forget-me');
    } catch (failure) {
      this.failures.tell(failure);
      return;
    }
    void this.dialogs.ok({
      title: TITLE,
      content: this.$translate.instant('USER_PROFILE_DELETE_DATA_SUCCESS'),
    });
    this.txApp.logout();
  }

  private post(what: string, body?: object, config?: IRequestShortcutConfig) {
    const app = this.txApp.getApp()!.url_name;
    return this.$http.post(this.api.url(`apps/:app/${what}/`, { app }), body, config);
  }
}

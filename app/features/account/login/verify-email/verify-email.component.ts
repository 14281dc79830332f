import { Component, inject } from '@app/kit';
import { App } from '@app/data/app/app.models';

/** Where the e-mailed link leads that confirms an address. It goes on to the login screen by itself. */
@Component({
  selector: 'txVerifyEmail',
  inputs: { token: '<' },
  template: `<div
    class="tx-progress"
    role="status"
    aria-label="{{ 'SHARED_LOADING_CAPS' | translate }}"
  ></div>`,
})
export class VerifyEmailComponent {
  token?: string;
  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly App = inject(App);
  private readonly dialogs = inject('$txDialog');
  private readonly routes = inject('LoginRoutes');
  private readonly login = inject('$txAuthToken');

  async $onInit(): Promise<void> {
    if (this.token) await this.verify(this.token);
    // The link's token must not stay behind in the page's history.
    void this.$state.go(this.routes.LOGIN, {}, { location: 'replace' });
  }

  private async verify(token: string): Promise<void> {
    try {
      await this.App.confirmEmailVerification(token);
    } catch (data) {
      const { status } = data as { status?: number };
      // The server has not had the link: it is still good.
      const isLost = status !== undefined && status <= 0;
      if (!isLost) void this.dialogs.error({ data }, 'Your email address could not be verified.');
      else if (await this.dialogs.offerRetry()) await this.verify(token);
      return;
    }
    // The stored login still says that the address is not verified: a new one knows better.
    if (this.login.getUser()?.valid_email === false) this.login.clear();
    void this.dialogs.ok({
      title: this.$translate.instant('SUCCESS_ALERT_TITLE'),
      content: this.$translate.instant('AUTHENTICATION_VERIFY_EMAIL_SUCCESS'),
    });
  }
}

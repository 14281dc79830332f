import type { IFormController } from 'angular';
import { firstValueFrom, fromEvent } from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import type { App } from '@app/data/app/app.models';
import { AUTH_TOKEN } from '@app/data/identity/auth-token.service';
import type { LoginRecord } from '@app/data/identity/login-record';
import { records } from '@app/data/loading/records';
import { failureLine } from '@app/data/requests/request-line';
import '@app/shared/forms/field.directive';
import { focusFirstFault } from '@app/shared/forms/field-messages.directive';
import type { TranslationKey } from '@app/shared/languages/languages';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '@app/shell/errors/failures.service';
import { ContainerRoutes } from '@app/shell/container/container.routes';
import { ContainerService } from '@app/shell/container/container.service';
import {
  IdentityProvidersService,
  type IdentityProvider,
} from '@app/shell/sso/identity-providers.service';
import { DeeplinksActions, type DeeplinkParams } from '@app/shell/links/deeplinks.service';
import { SsoService } from '@app/shell/sso/sso.service';
import { OwnPersonService } from '../../profile';
import { TosUserService } from '../../terms';
import template from './login.component.html';
import style from './login.component.css';

export const STATES = {
  IDLE: 'idle',
  CAN_LOGIN: 'can_login',
  MUST_REGISTER: 'must_register',
  PASSCODE: 'passcode',
  VERIFICATION_NEEDED: 'verification_needed',
  ACCESS_DENIED: 'access_denied',
} as const;

type View = (typeof STATES)[keyof typeof STATES];

/** Each view's headline and the text of its button. */
const TEXTS: Record<View, { headline?: TranslationKey; submit?: TranslationKey }> = {
  idle: {
    headline: 'AUTHENTICATION_LOG_IN',
    submit: 'AUTHENTICATION_CONFIRM_PASSWORD_RESET_DIALOG',
  },
  can_login: { headline: 'AUTHENTICATION_WELCOME', submit: 'AUTHENTICATION_LOGIN' },
  must_register: { headline: 'AUTHENTICATION_REGISTER', submit: 'AUTHENTICATION_REGISTER' },
  passcode: {
    headline: 'AUTHENTICATION_PASSCODE',
    submit: 'AUTHENTICATION_CONFIRM_PASSWORD_RESET_DIALOG',
  },
  verification_needed: { submit: 'AUTHENTICATION_SEND_EMAIL_VERIFICATION' },
  access_denied: {},
};

interface FormData {
  email?: string;
  password?: string;
  confirm_password?: string;
  first_name?: string;
  last_name?: string;
  passcode?: string;
}

/**
 * Leads a visitor past an event's rules: the e-mail address first, then a password or a registration,
 * the event's passcode, a verified address.
 */
@Component({
  selector: 'txLogin',
  inputs: { onComplete: '<', isRefused: '<?' },
  require: { txApp: '^txApp' },
  template,
  style,
})
export class LoginComponent {
  onComplete!: () => void;
  /** The server has just refused whoever is signed in. */
  isRefused?: boolean;
  txApp!: AppComponent;

  readonly STATES = STATES;
  app!: App;
  state: View = STATES.IDLE;
  data: FormData = {};
  busy = false;
  currentLanguage?: string;
  identityProviders: IdentityProvider[] = [];
  loginForm?: IFormController;
  /** What the server said about a field, by its name. */
  refusals: Record<string, string[] | undefined> = {};

  private readonly $log = inject('$log');
  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly access = inject('$txAuthAccess');
  private readonly container = inject(ContainerService);
  private readonly deeplinks = inject('deeplinksService');
  private readonly dialogs = inject('$txDialog');
  private readonly element = inject('$element')[0]!;
  private readonly failures = inject('$txFailures');
  private readonly i18n = inject('i18nService');
  private readonly life = lifetime();
  private readonly loader = inject('$txBootstrapper');
  private readonly navigation = inject('$txNavigation');
  private readonly own = inject(OwnPersonService);
  private readonly passcodes = inject('$txPasscodeToken');
  private readonly portal = inject('portalService');
  private readonly providers = inject(IdentityProvidersService);
  private readonly signOn = inject(SsoService);
  private readonly terms = inject(TosUserService);
  private readonly token = inject('$txAuthToken');

  /** Some attendees have no other way to sign in: what was lost is asked for again. */
  readonly records = records({ lists: { providers: (app) => this.fetchProviders(app) } });

  private readonly actions: Record<View, (() => Promise<void>) | undefined> = {
    [STATES.IDLE]: () => this.checkEmail(),
    [STATES.CAN_LOGIN]: () => this.signIn(),
    [STATES.MUST_REGISTER]: () => this.register(),
    [STATES.PASSCODE]: () => this.checkPasscode(),
    [STATES.VERIFICATION_NEEDED]: () => this.sendVerification(),
    [STATES.ACCESS_DENIED]: undefined,
  };

  $onInit(): void {
    this.navigation.stamp();
    this.app = this.txApp.getApp()!;
    this.onLanguageChange(this.i18n.getLanguage(this.app.url_name) ?? this.app.language);
    this.state = this.resolveState() ?? STATES.IDLE;
    if (!this.isRefused) this.life.after(0, () => this.leadOn());
    // Whoever leaves has given the link up, or has followed another one.
    this.life.onEnd(() => this.takeLink());
    this.life.follow(fromEvent<StorageEvent>(window, 'storage'), ({ key }) => {
      // Another tab has signed somebody in.
      if (key !== AUTH_TOKEN || !this.leadOn()) return;
      this.loader.full(this.app.url_name).catch(() => undefined);
    });
  }

  /** What the event still asks for, or nothing. */
  resolveState(): View | undefined {
    if (this.access.isLoginRequired(this.app)) return STATES.IDLE;
    if (this.access.isPasscodeRequired(this.app)) return STATES.PASSCODE;
    if (this.access.isEmailValidationRequired(this.app)) return STATES.VERIFICATION_NEEDED;
    return undefined;
  }

  async submit(): Promise<void> {
    if (this.loginForm?.$invalid) focusFirstFault(this.element);
    else await this.work(this.actions[this.state]);
  }

  texts(): (typeof TEXTS)[View] {
    return TEXTS[this.state];
  }

  onChangeEmail(): void {
    if (this.state !== STATES.IDLE) this.reset(STATES.IDLE);
  }

  /** Back to the first question. The address stays. */
  reset(state = this.resolveState() ?? STATES.IDLE): void {
    this.data = { email: this.data.email };
    this.refusals = {};
    this.busy = false;
    if (!this.data.email) this.loginForm?.$setUntouched();
    this.show(state);
  }

  async next(): Promise<void> {
    // Whoever has gone elsewhere while an answer was on its way stays there.
    if (!(await this.life.stays())) return;
    const state = this.resolveState();
    if (state) this.show(state);
    else if (!this.followLink()) this.onComplete();
  }

  canCancel(): boolean {
    return this.app.privacy !== 'public' && this.state !== STATES.IDLE;
  }

  onClickCancel(): void {
    this.signOut();
  }

  async onClickResetPassword(): Promise<void> {
    await this.work(async () => {
      await this.app.sendPasswordReset(this.data.email!);
      void this.dialogs.ok({
        title: this.$translate.instant('SUCCESS_ALERT_TITLE'),
        content: this.$translate.instant('REQUEST_RESET_PASSWORD_SUCCESS'),
      });
    });
  }

  onLanguageChange(code: string | undefined): void {
    this.currentLanguage = code;
    if (code) this.i18n.setLanguage(this.app.url_name, code);
  }

  async onClickIdentity({ login_url }: IdentityProvider): Promise<void> {
    await this.work(async () => {
      await firstValueFrom(this.signOn.open(login_url), { defaultValue: undefined });
      if (this.token.isAuthenticated()) await this.signIn(() => this.admit());
    });
  }

  isContainer(): boolean {
    return !!this.container.getApp() && this.container.isContainerApp();
  }

  goBackToContainer(): void {
    this.container.resetApp();
    void this.$state.go(ContainerRoutes.APP_CONTAINER);
  }

  isPortal(): boolean {
    return !!this.portal.getPortalCookie();
  }

  goBackToPortal(): void {
    this.portal.onClickPortalReturn();
  }

  getAppPrivacy(): App['privacy'] {
    return this.app.privacy;
  }

  getTheme(): ReturnType<AppComponent['getTheme']> {
    return this.txApp.getTheme();
  }

  private async fetchProviders(app: string): Promise<void> {
    this.identityProviders = await firstValueFrom(this.providers.fetch(app));
  }

  /** Whoever is signed in already has nothing to do here, unless the event asks for more. */
  private leadOn(): boolean {
    if (this.busy || !this.token.isAuthenticated() || this.resolveState()) return false;
    void this.next();
    return true;
  }

  /** The link that waits for the login of this event. It waits no longer. */
  private takeLink(): DeeplinkParams | undefined {
    const link = this.deeplinks.deeplinkParams;
    if (link?.appUrl !== this.app.url_name) return undefined;
    this.deeplinks.deeplinkParams = null;
    return link;
  }

  /** Opens what the link that has led to the login names; tells whether that is a screen. */
  private followLink(): boolean {
    const link = this.takeLink();
    if (!link) return false;
    // A document is no screen: the phone's browser shows it.
    const isScreen = link.deeplinkPath !== DeeplinksActions.OpenDocument;
    // "Back" from there must not lead here again.
    if (isScreen) this.navigation.forget();
    this.deeplinks.goToDeeplink(link.deeplinkPath, link.deeplinkId, link.appUrl, 'replace');
    return isScreen;
  }

  private signOut(): void {
    this.token.clear();
    this.reset();
  }

  /** A request that fails leaves the view as it is. */
  private async work(action: (() => Promise<void>) | undefined): Promise<void> {
    if (!action || this.busy) return;
    this.busy = true;
    this.refusals = {};
    try {
      await action();
    } catch (failure) {
      this.$log.error('The login screen', failureLine(failure));
      this.failures.tell(failure);
    } finally {
      this.busy = false;
    }
  }

  private async checkEmail(): Promise<void> {
    const access = await this.app.checkEmailAccess(this.data.email!);
    if (access.can_login) {
      this.show(access.valid_email ? STATES.CAN_LOGIN : STATES.VERIFICATION_NEEDED);
    } else {
      this.show(access.can_register ? STATES.MUST_REGISTER : STATES.ACCESS_DENIED);
    }
  }

  private async signIn(enter = () => this.enter()): Promise<void> {
    try {
      if (await enter()) await this.next();
      else this.signOut();
    } catch (failure) {
      this.$log.error('The sign-in failed', failureLine(failure));
      this.failures.tell(failure);
      const { status = 0 } = failure as { status?: number };
      const hasEntered = this.token.isAuthenticated();
      // What never got through can be sent again as it stands. A half-finished sign-in never stays signed in.
      if (status <= 0 || (status >= 500 && !hasEntered)) this.token.clear();
      else this.signOut();
    }
  }

  /** Gives whether the terms were accepted, too. */
  private async enter(): Promise<boolean> {
    const app = this.app.url_name;
    const record = (await this.app.login(this.data.email!, this.data.password!)) as LoginRecord;
    if (!record?.token) throw new Error('The answer is no login.');
    this.onLanguageChange(this.currentLanguage);
    this.token.setData(this.token.parseIATOffset(record));
    await this.own.load(app);
    return this.admit();
  }

  /** For whoever has signed in: gives whether the terms were accepted. */
  private async admit(): Promise<boolean> {
    if (!(await this.terms.checkAndShowDialog())) return false;
    // The next screen shows what is there and follows as the lists arrive.
    this.loader.full(this.app.url_name).catch(() => undefined);
    return true;
  }

  private async register(): Promise<void> {
    const { email, password, first_name, last_name } = this.data;
    try {
      await this.app.register(email!, password!, first_name!, last_name!);
    } catch (refusals) {
      this.refusals = refusals as typeof this.refusals;
      // The address may be taken by an earlier try, of which the answer was lost.
      if (this.refusals.email) await this.checkEmail();
      if (this.state === STATES.MUST_REGISTER) this.failures.tell(refusals);
      else this.refusals = {};
      return;
    }
    // From here on another try signs in.
    this.show(STATES.CAN_LOGIN);
    await this.signIn();
  }

  private async checkPasscode(): Promise<void> {
    try {
      if (!(await this.app.checkPasscode(this.data.passcode!))) return;
    } catch (refusal) {
      if (isWrongPasscode(refusal)) {
        void this.dialogs.ok({
          title: this.$translate.instant('AUTHENTICATION_PASSCODE'),
          content: this.$translate.instant('AUTHENTICATION_SUBMIT_PASSCODE_FAILURE'),
        });
      } else this.failures.tell(refusal);
      return;
    }
    this.passcodes.setPasscode(this.app.url_name, true);
    await this.next();
  }

  private async sendVerification(): Promise<void> {
    await this.app.sendEmailVerification(this.data.email!);
    void this.dialogs.ok({
      title: this.$translate.instant('SUCCESS_ALERT_TITLE'),
      content: this.$translate.instant('AUTHENTICATION_REQUEST_VERIFICATION_SUCCESS'),
    });
  }

  private show(state: View): void {
    if (state === this.state) return;
    this.state = state;
    // The new fields are not wrong before they were seen.
    this.loginForm?.$setPristine();
    // The next question is answered without reaching for it.
    this.life.after(0, () => this.element.querySelector<HTMLElement>('[data-first]')?.focus());
  }
}

/** The server refuses one with a status, or answers well that it is not verified. */
function isWrongPasscode(refusal: unknown): boolean {
  const { verified, detail } = (refusal ?? {}) as { verified?: boolean; detail?: string };
  return verified === false || detail === 'Incorrect passcode';
}

import { Component, inject, lifetime } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import template from './change-language.component.html';
import style from './change-language.component.css';

/** Lets the attendee read the event in another of its languages. */
@Component({
  selector: 'txLanguages',
  inputs: { onComplete: '<' },
  require: { txApp: '^txApp' },
  template,
  style,
})
export class ChangeLanguageComponent {
  onComplete!: () => void;
  languages: AppRecord['languages'] = [];
  language?: string;
  isChanging = false;
  private readonly txApp!: { getApp(): AppRecord | undefined };
  private readonly $translate = inject('$translate');
  private readonly i18n = inject('i18nService');
  private readonly loader = inject('$txBootstrapper');
  private readonly navigation = inject('$txNavigation');
  private readonly toasts = inject('$txToast');
  private readonly life = lifetime();

  $onInit(): void {
    const app = this.txApp.getApp();
    this.languages = app?.languages ?? [];
    this.language = app && this.i18n.getLanguage(app.url_name);
    this.navigation.stamp();
  }

  cancel(): void {
    this.navigation.back();
  }

  /** What organisers have written comes from the server in one language: so all of it is read again. */
  async submit(): Promise<void> {
    const app = this.txApp.getApp();
    if (!app || !this.language || this.isChanging) return;
    this.isChanging = true;
    await this.i18n.setLanguage(app.url_name, this.language);
    void this.toasts.notify(this.$translate.instant('CHANGE_APP_LANGUAGE_PROGRESS'));
    try {
      await this.loader.full(app.url_name);
      // Who has moved on meanwhile stays there.
      if (await this.life.stays()) this.onComplete();
      void this.toasts.success(this.$translate.instant('CHANGE_APP_LANGUAGE_SUCCESS'));
    } catch {
      void this.toasts.error(this.$translate.instant('CHANGE_APP_LANGUAGE_ERROR'));
    }
    this.isChanging = false;
  }
}

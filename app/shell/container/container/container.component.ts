import { Component, inject, lifetime } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import '../../errors/failures.service';
import { ContainerService } from '../container.service';
import { providers } from '../providers';
import style from './container.component.css';
import template from './container.component.html';

/** A letter, then 2 to 19 letters or digits. */
const EVENT_CODE = /^[a-z][a-z0-9]{2,19}$/;

/** Asks for the code of an event and enters it. */
@Component({ selector: 'txContainer', template, style })
export class ContainerComponent {
  code = '';
  isSubmitting = false;
  readonly provider = inject('device').getProvider();

  private readonly $http = inject('$http');
  private readonly api = inject('TarvixApi');
  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly container = inject(ContainerService);
  private readonly css = inject('$txThemeCss');
  private readonly dialogs = inject('$txDialog');
  private readonly failures = inject('$txFailures');
  private readonly i18n = inject('i18nService');
  private readonly language = inject('$txLanguageInterceptor');
  private readonly life = lifetime();
  private readonly theme = inject('$txTheme');

  $onInit(): void {
    this.css.setCss('');
    const { colors, language } = providers[this.provider] ?? {};
    if (colors) this.theme.applyTheme(...colors);
    if (language) void this.i18n.showTexts(language);
    this.language.setLanguage(language);
    this.container.resetApp();
  }

  async submit(): Promise<void> {
    this.isSubmitting = true;
    try {
      const { url_name } = await this.find(this.getCode());
      // Whoever has gone back to the event before stays there.
      if (!(await this.life.stays())) return;
      this.container.setApp(url_name);
      // Back here from the event, this screen would only lead there again.
      const options = { reload: true, location: 'replace' } as const;
      void this.$state.go('app', { appUrl: url_name }, options);
      this.code = '';
    } catch (failure) {
      this.showFailure(failure);
    }
    this.isSubmitting = false;
  }

  private async find(app: string): Promise<AppRecord> {
    if (!EVENT_CODE.test(app)) throw new Error('You must enter a valid URL');
    const url = this.api.url('apps/:app/', { app });
    const { data } = await this.$http.get<AppRecord | null>(url, { noAuth: true });
    if (!data?.url_name) throw new Error('The answer is no event.');
    return data;
  }

  /** Only a code that names no event is wrong: what got lost can be sent again. */
  private showFailure(failure: unknown): void {
    const isWrong = !EVENT_CODE.test(this.getCode());
    const { status } = failure as { status?: number };
    if (!isWrong && status !== 404) {
      this.failures.tell(failure);
      return;
    }
    const text = this.$translate.instant('CONTAINER_EVENT_NOT_FOUND');
    void this.dialogs.error(isWrong ? `${text} - Status: -1` : text);
    this.code = '';
  }

  private getCode(): string {
    return this.code.toLowerCase().trim();
  }
}

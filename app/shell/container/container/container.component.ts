import { Component, inject } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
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
  private readonly i18n = inject('i18nService');
  private readonly language = inject('$txLanguageInterceptor');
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
      const { url_name } = await this.find(this.code.toLowerCase().trim());
      this.container.setApp(url_name);
      void this.$state.go('app', { appUrl: url_name }, { reload: true });
    } catch (error) {
      this.showFailure((error as { status?: number }).status || -1);
    } finally {
      this.code = '';
      this.isSubmitting = false;
    }
  }

  private async find(app: string): Promise<AppRecord> {
    if (!EVENT_CODE.test(app)) throw new Error('You must enter a valid URL');
    const url = this.api.url('apps/:app/', { app });
    return (await this.$http.get<AppRecord>(url, { noAuth: true })).data;
  }

  private showFailure(status: number): void {
    const text = this.$translate.instant('CONTAINER_EVENT_NOT_FOUND');
    void this.dialogs.error(status === 404 ? text : `${text} - Status: ${status}`);
  }
}

import { inject, Injectable } from '@angular/core';
import { outsidePage, PolyfillService, publish } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import '@app/data/identity/language-interceptor';
import { dateHabits } from '../dates/date-habits';
import { I18nTokenService } from './i18n-token.service';
import { isLanguage, loadTable, type LanguageCode } from './languages';
import { speak } from './translation';

declare module '@app/kit' {
  interface Services {
    i18nService: I18nService;
  }
}

const NEXT_TRY = 10_000;
/** When an event's other languages are loaded: by then one that starts on a slow network has its first lists. */
const QUIET = 15_000;

/** Holds both layers, and what is asked of the server, to the language chosen for an event. */
@Injectable({ providedIn: 'root' })
export class I18nService {
  private readonly older = inject(PolyfillService);
  private readonly tokens = inject(I18nTokenService);
  private wanted: LanguageCode = 'en';
  private hasShownEvent = false;

  /** Resolves when the page shows the language; requests ask for it from now on. */
  setLanguage(appUrl: string, code: string): Promise<void> {
    this.older.get('$txLanguageInterceptor').setLanguage(code);
    this.tokens.set(appUrl, code);
    return this.showTexts(code);
  }

  async initialiseAppLanguage(
    app: Pick<AppRecord, 'url_name' | 'language' | 'languages'>,
  ): Promise<void> {
    this.hasShownEvent = true;
    outsidePage(() => setTimeout(() => this.loadAll(app.languages), QUIET));
    const code = this.getLanguage(app.url_name) ?? app.language;
    if (!code) return;
    await this.setLanguage(app.url_name, code);
  }

  /** The choice made for this event, or nothing. */
  getLanguage(appUrl: string): string | undefined {
    return this.tokens.get(appUrl);
  }

  /**
   * Loads the choice for an event that is about to open: it would show in English first. The very first one speaks it
   * at once, so that the page also says in it that the event does not load.
   */
  async prepare(appUrl: string): Promise<void> {
    const code = this.getLanguage(appUrl);
    if (isLanguage(code)) await (this.hasShownEvent ? loadTable(code) : this.showTexts(code));
  }

  /** A code without texts of its own shows English. The language asked for last wins. */
  async showTexts(code: string): Promise<void> {
    const language = isLanguage(code) ? code : 'en';
    this.wanted = language;
    try {
      await loadTable(language);
      if (language !== this.wanted) return;
      dateHabits.language = language;
      document.documentElement.lang = language;
      speak(language);
      // What a digest starts is outside the page's zone, where no other one follows by itself.
      this.older.get('$rootScope').$evalAsync();
    } catch (error) {
      console.error(`The texts of "${language}" did not load.`, error);
      setTimeout(() => language === this.wanted && this.showTexts(language), NEXT_TRY);
    }
  }

  /** So that a change of language is quick, and works offline. */
  private async loadAll(languages: AppRecord['languages'] = []): Promise<void> {
    for (const { language_code: code } of languages) {
      if (isLanguage(code)) await loadTable(code).catch(() => undefined);
    }
  }
}

publish('i18nService', I18nService);

/*
 * Keeps one language code for each event in the storage, under a key made from the event's name,
 * and is published to the kit by name.
 */
import { inject, Injectable } from '@angular/core';
import { publish } from '@app/kit';
import { languageKey } from '@app/data/environment/constants';
import { StorageService } from '@app/data/storage/storage.service';

declare module '@app/kit' {
  interface Services {
    i18nTokenService: I18nTokenService;
  }
}

/** The language that was chosen for an event on this device. */
@Injectable({ providedIn: 'root' })
export class I18nTokenService {
  private readonly storage = inject(StorageService);

  getKey(app: string): string {
    return languageKey(app);
  }

  set(app: string, code: string): void {
    this.storage.put(this.getKey(app), code);
  }

  /**
   * Undefined without a choice, which lets initialiseAppLanguage() fall back on the event's own
   * language.
   */
  get(app: string): string | undefined {
    return this.storage.getText(this.getKey(app));
  }
}

publish('i18nTokenService', I18nTokenService);

import { Injectable } from '@angular/core';
import { merge } from 'es-toolkit';
import type { Config } from '@app/data/environment/config';
import { SETTINGS_FILE } from '@app/data/environment/constants';
import { takeEarly } from '@app/data/requests/early';
import { readJson } from '@app/data/requests/read-json';

/** Lays the deployment's own file over the settings that the page was built with. */
@Injectable({ providedIn: 'root' })
export class AppConfigService {
  private appConfig: Partial<Config> = {};
  private loading?: Promise<void>;

  /** Reads once, however many wait for it. Never fails: without the file the built settings hold. */
  loadAppConfig(): Promise<void> {
    return (this.loading ??= this.overlay());
  }

  private async overlay(): Promise<void> {
    try {
      this.appConfig = await takeEarly(SETTINGS_FILE, () =>
        readJson<Partial<Config>>(SETTINGS_FILE),
      );
      globalThis.CONFIG = merge(structuredClone(CONFIG), this.appConfig);
    } catch {
      this.appConfig = {};
    }
  }

  getConfig(): Partial<Config> {
    return this.appConfig;
  }
}
